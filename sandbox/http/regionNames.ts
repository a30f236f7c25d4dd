/**
 * Returns a function that names countries in the short form, such as "Hong Kong", but without the
 * abbreviations "UK" and "US".
 */
export function regionNames(language: string) {
  const [short, long] = (['short', 'long'] as const).map(
    (style) => new Intl.DisplayNames([language], { type: 'region', style }),
  );
  return (code: string): string => (/^(GB|US)$/.test(code) ? long : short)?.of(code) ?? code;
}
