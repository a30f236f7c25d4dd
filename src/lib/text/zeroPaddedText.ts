export const zeroPaddedText = (value: number, width: number): string =>
  String(value).padStart(width, '0');
