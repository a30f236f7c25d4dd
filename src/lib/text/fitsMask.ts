const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Returns whether a text can be the original of a masked one: 13812340000 fits 138****0000. */
export function fitsMask(text: string, masked: string): boolean {
  const pieces = masked.trim().split(/\*+/).map(escaped);
  return new RegExp(`^${pieces.join('.*')}$`, 'i').test(text.trim());
}
