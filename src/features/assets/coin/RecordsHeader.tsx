/*
 * Keeps the title and filter button in view while the records scroll beneath, which is why it
 * needs its own background and a raised layer.
 */
import { Funnel } from 'lucide-react';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';

/** Stays above the records of a coin. */
export function RecordsHeader({ onFilter }: { readonly onFilter: () => void }) {
  const t = useText();
  return (
    <div className="sticky top-0 z-10 flex min-h-12 items-center justify-between bg-page px-4">
      <h2 className="font-bold text-16">{t('assets_spotDetailsRecords')}</h2>
      <IconButton icon={Funnel} label={t('assets_select')} onClick={onFilter} className="-me-1.5" />
    </div>
  );
}
