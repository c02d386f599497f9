/** The pictures of the page headers as SVG, by file name. */
export const headers: Record<string, () => string>
