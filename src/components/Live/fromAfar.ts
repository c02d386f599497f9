/** Size of the pictures, and with them of the score, on a screen that is read from afar: it grows with the window. */
export const sizeFromAfar = () => Math.round(Math.min(120, Math.max(42, innerWidth / 16)))
