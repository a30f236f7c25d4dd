const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Whether a text may be what stands behind a masked one: 13812340000 behind 138****0000. */
export function fitsMask(text: string, masked: string): boolean {
  const pieces = masked.trim().split(/\*+/).map(escaped);
  return new RegExp(`^${pieces.join('.*')}$`, 'i').test(text.trim());
}
