/** Inline pictures may hold line breaks; what ships with the app lies at its root. */
export function addressOf(source: string): string {
  if (/^data:image[^,]*;base64,/.test(source)) return source.replace(/\s/g, '');
  return /^(?:https?:|data:|blob:|\/)/.test(source) ? source : `/${source}`;
}
