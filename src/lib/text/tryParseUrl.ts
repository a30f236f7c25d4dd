/** Parses a URL. Returns null if the text isn't one. `URL.parse` isn't available on all phones. */
export function tryParseUrl(text: string, base?: string): URL | null {
  try {
    return new URL(text, base);
  } catch {
    return null;
  }
}
