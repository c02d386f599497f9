import { drawFace } from './face'

const portrait = (face: string[], position: string) => drawFace(...face).replace('<svg ', `<svg ${position} `)

/** Draws two portraits side by side. The arguments are those of both faces. */
export const drawPair = (...faces: string[]) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">
${portrait(faces.slice(0, 3), 'x="-50" width="200" height="200"')}
<svg x="100" width="100" height="200" viewBox="50 0 100 200">${portrait(faces.slice(3), 'width="200" height="200"')}</svg>
<path fill="#fff" d="M98 0h4v200h-4Z"/>
</svg>`
