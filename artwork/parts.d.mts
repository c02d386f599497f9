/**
 * Types the drawing helpers that return SVG markup; Content refers to itself, so arrays of markup
 * may be nested within arrays.
 */
type Content = string | Content[]
export const scene: (width: number, height: number, ...content: Content[]) => string
export const ball: (x: number, y: number, r: number, look?: { fill?: string; turn?: number }) => string
export const shadow: (x: number, y: number, rx: number, ry?: number, opacity?: number) => string
export const racket: (x: number, y: number, size: number, turn: number, fill?: string, look?: { strings?: string; grip?: string }) => string
