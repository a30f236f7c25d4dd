const LONGEST_END = 4;

/** Enough to tell one address of a coin from another, and never the whole: "bc1q…x9f2". */
export function shortAddress(address: string): string {
  const end = Math.min(LONGEST_END, Math.floor(address.length / 3));
  return `${address.slice(0, end)}…${address.slice(address.length - end)}`;
}
