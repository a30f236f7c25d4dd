import { formatDate } from '@/lib/dates';
import { useText } from '@/texts';

/**
 * Day on which a target or a planned order expires. `at` is in milliseconds; without it, nothing is
 * rendered.
 */
export function ExpiryDate({ at }: { readonly at: number | null | undefined }) {
  const t = useText();
  if (!at) return null;
  return (
    <p className="text-12 text-tertiary">
      {t('trade_targetEnds', { day: formatDate(at, 'yyyy/MM/dd') })}
    </p>
  );
}
