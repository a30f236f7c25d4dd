const LONGEST = 30;

/**
 * Shortens text that a user has written to fit on one line. Some of these texts have no maximum
 * length.
 */
export function shortenToLine(text = ''): string {
  const letters = [...text.trim().replace(/\s+/g, ' ')];
  return letters.length > LONGEST ? `${letters.slice(0, LONGEST).join('')}…` : letters.join('');
}
