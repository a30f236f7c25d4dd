const MAX_LENGTH = 30;

/**
 * Shortens text that a user has written to fit on one line. Some of these texts have no maximum
 * length.
 */
export function shortenToLine(text = ''): string {
  const characters = [...text.trim().replace(/\s+/g, ' ')];
  return characters.length > MAX_LENGTH
    ? `${characters.slice(0, MAX_LENGTH).join('')}…`
    : characters.join('');
}
