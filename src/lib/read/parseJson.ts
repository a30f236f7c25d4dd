/** A number token with more digits than a double keeps; inside a text it costs only time. */
const MAY_LOSE_DIGITS = /[:[,]\s*-?\d[\d.]{15,}/;
const TEXT_OR_NUMBER = /"[^"\\]*(?:\\.[^"\\]*)*"|-?\d+(?:\.\d+)?(?:[eE][+-]?\d+)?/g;

const losesDigits = (token: string) =>
  token.length > 15 && !token.startsWith('"') && String(Number(token)) !== token;

/** JSON, except that a number too long for JavaScript arrives as the text that was sent. */
export function parseJson(json: string): unknown {
  if (!MAY_LOSE_DIGITS.test(json)) return JSON.parse(json);
  return JSON.parse(
    json.replace(TEXT_OR_NUMBER, (token) => (losesDigits(token) ? `"${token}"` : token)),
  );
}
