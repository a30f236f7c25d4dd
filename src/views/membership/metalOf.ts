/**
 * Null and 0 give silver, 1 to 6 bronze, 7 and above gold.
 */
export function metalOf(vipLevel: number | null) {
  if (!vipLevel) return 'silver';
  return vipLevel < 7 ? 'bronze' : 'gold';
}
