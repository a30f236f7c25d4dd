import { useState } from 'react';
import type { QuickEntries } from '@/data/quickEntries';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { showToast } from '@/ui-kit/Toast/showToast';
import { useChangeQuickEntries } from '@/views/quickEntries';
import { EntryGrid } from './tiles';

/** The user's shortcuts, and a checkbox that shows or hides them on the home page. */
export function QuickEntryCard({ selected, isOnHome }: QuickEntries) {
  const t = useText();
  const { setVisibleOnHome } = useChangeQuickEntries();
  /**
   * The state that the user has just chosen, displayed while the request is pending. Otherwise
   * null.
   */
  const [pendingValue, setPendingValue] = useState<boolean | null>(null);
  const change = async (isVisible: boolean) => {
    if (pendingValue !== null) return showToast(t('sending_busy'), 'info');
    setPendingValue(isVisible);
    await setVisibleOnHome(isVisible);
    setPendingValue(null);
  };
  return (
    <Card className="px-3 pt-2 pb-3">
      <div className="flex flex-wrap items-center justify-between gap-x-3 px-1">
        <h2 className="font-semibold text-14">{t('home_quickEntry')}</h2>
        <CheckRow checked={pendingValue ?? isOnHome} onChange={change}>
          {t('home_addToHomepage')}
        </CheckRow>
      </div>
      <EntryGrid entries={selected} canEdit />
    </Card>
  );
}
