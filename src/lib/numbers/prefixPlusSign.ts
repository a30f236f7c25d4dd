/** For changes and profits, where a gain and a loss both carry their sign. */
export const prefixPlusSign = (numberText: string): string =>
  numberText.startsWith('-') ? numberText : `+${numberText}`;
