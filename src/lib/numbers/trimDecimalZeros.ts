/** 12.3400 becomes 12.34, 5.000 becomes 5, 1.50e+22 becomes 1.5e+22. */
export const trimDecimalZeros = (text: string): string =>
  text.includes('.') ? text.replace(/\.?0*(?=e|$)/, '') : text;
