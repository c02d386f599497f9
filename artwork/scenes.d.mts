/** The pictures of the page headers, by their file's name, as SVG. */
export const headers: Record<string, () => string>
