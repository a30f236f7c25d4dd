/*
 * Splits a formatted amount at its decimal separator to set the decimals smaller.
 */
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

/** Main amount of a page, with smaller decimals. */
export function SplitAmount({ text }: { readonly text: string }) {
  // Matches a separator followed only by digits up to the end: "1,234.56" gives index 5, so
  // "1,234" and ".56". Without a match, as in "--", the whole text stays large.
  const separatorIndex = text.search(/[.,٫]\d*$/);
  const [whole, fraction] =
    separatorIndex < 0 ? [text, ''] : [text.slice(0, separatorIndex), text.slice(separatorIndex)];
  return (
    <ShrinkText className="font-bold text-32 tabular-nums">
      {whole}
      <span className="font-medium text-[0.75em] text-secondary">{fraction}</span>
    </ShrinkText>
  );
}
