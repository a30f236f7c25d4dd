import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

/** Main amount of a page, with smaller decimals. */
export function SplitAmount({ text }: { readonly text: string }) {
  const point = text.search(/[.,٫]\d*$/);
  const [whole, fraction] = point < 0 ? [text, ''] : [text.slice(0, point), text.slice(point)];
  return (
    <ShrinkText className="font-bold text-32 tabular-nums">
      {whole}
      <span className="font-medium text-[0.75em] text-secondary">{fraction}</span>
    </ShrinkText>
  );
}
