/** How the device writes numbers. */
export interface NumberSymbols {
  readonly decimalSeparator: string;
  readonly groupingSeparator: string;
}

let symbols: NumberSymbols = { decimalSeparator: '.', groupingSeparator: ',' };

export const numberSymbols = () => symbols;

/** Set once, at start-up. A separator that the device leaves open keeps its usual form. */
export function setNumberSymbols({
  decimalSeparator,
  groupingSeparator,
}: Partial<NumberSymbols>): void {
  const decimal = decimalSeparator || '.';
  const grouping = groupingSeparator || ',';
  symbols = {
    decimalSeparator: decimal,
    // One sign for both would make 1,234 and 1.234 look the same.
    groupingSeparator: grouping === decimal ? (decimal === ',' ? '.' : ',') : grouping,
  };
}

/** What the browser knows of the device; the native shell asks the device itself. */
export function deviceNumberSymbols(locale?: string): NumberSymbols {
  const parts = new Intl.NumberFormat(locale, { useGrouping: true }).formatToParts(1234567.8);
  const sign = (type: string) => parts.find((part) => part.type === type)?.value ?? '';
  return { decimalSeparator: sign('decimal'), groupingSeparator: sign('group') };
}
