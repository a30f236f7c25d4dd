/** Countries as people call them: "Hong Kong", but no letters that stand for a name, like "UK". */
export function regionNames(language: string) {
  const [short, long] = (['short', 'long'] as const).map(
    (style) => new Intl.DisplayNames([language], { type: 'region', style }),
  );
  return (code: string): string => (/^(GB|US)$/.test(code) ? long : short)?.of(code) ?? code;
}
