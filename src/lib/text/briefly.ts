const LONGEST = 30;

/** What a user has written himself, where there is room for a line of it: some of it has no limit. */
export function briefly(text = ''): string {
  const letters = [...text.trim().replace(/\s+/g, ' ')];
  return letters.length > LONGEST ? `${letters.slice(0, LONGEST).join('')}…` : letters.join('');
}
