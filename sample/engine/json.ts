/** Converts to JSON. Stored paths of pictures and documents become absolute links. */
export const toJson = (value: unknown, origin: string) =>
  JSON.stringify(value, (_key, item) => (typeof item === 'string' && /^\/(images|files)\//.test(item) ? origin + item : item))
