/** Draws a club logo: letters on a ball. */
export const drawLogo = (letters = '', colour = '') => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">
<circle fill="#${colour.replace(/\W/g, '')}" cx="100" cy="100" r="98"/>
<g fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="7"><path d="M30 32c38 38 38 98 0 136M170 32c-38 38-38 98 0 136"/></g>
<text x="100" y="104" fill="#fff" font-family="system-ui, sans-serif" font-weight="800" font-size="${letters.length > 1 ? 68 : 96}" text-anchor="middle" dominant-baseline="central">${letters.replace(/\W/g, '')}</text>
</svg>`
