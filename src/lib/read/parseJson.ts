/** Seldom true, and quick to ask. */
const MAY_LOSE_DIGITS = /[:[,]\s*-?\d[\d.]{15,}/;
const TEXT_OR_LONG_NUMBER = /"[^"\\]*(?:\\.[^"\\]*)*"|-?\d[\d.]{15,}(?:[eE][+-]?\d+)?/g;

const isExact = (token: string) => token.startsWith('"') || String(Number(token)) === token;

/** JSON, except that a number too long for JavaScript arrives as the text that was sent. */
export function parseJson(json: string): unknown {
  if (!MAY_LOSE_DIGITS.test(json)) return JSON.parse(json);
  return JSON.parse(
    json.replace(TEXT_OR_LONG_NUMBER, (token) => (isExact(token) ? token : `"${token}"`)),
  );
}
