import { formatDate } from '@/lib/dates';
import { useText } from '@/texts';

/** When a target or a planned order ends by itself, in milliseconds. Nothing while nobody knows. */
export function EndDay({ at }: { readonly at: number | null | undefined }) {
  const t = useText();
  if (!at) return null;
  return (
    <p className="text-12 text-tertiary">
      {t('trade_targetEnds', { day: formatDate(at, 'yyyy/MM/dd') })}
    </p>
  );
}
