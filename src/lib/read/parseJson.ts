/** Quick check that rarely matches, so that most responses skip the slower replacement. */
const MAY_LOSE_DIGITS = /[:[,]\s*-?\d[\d.]{15,}/;
const TEXT_OR_LONG_NUMBER = /"[^"\\]*(?:\\.[^"\\]*)*"|-?\d[\d.]{15,}(?:[eE][+-]?\d+)?/g;

const isExact = (token: string) => token.startsWith('"') || String(Number(token)) === token;

/** Parses JSON, but returns numbers as text if JavaScript would lose some of their digits. */
export function parseJson(json: string): unknown {
  if (!MAY_LOSE_DIGITS.test(json)) return JSON.parse(json);
  return JSON.parse(
    json.replace(TEXT_OR_LONG_NUMBER, (token) => (isExact(token) ? token : `"${token}"`)),
  );
}
