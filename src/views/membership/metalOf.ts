export function metalOf(number: number | null) {
  if (!number) return 'silver';
  return number < 7 ? 'bronze' : 'gold';
}
