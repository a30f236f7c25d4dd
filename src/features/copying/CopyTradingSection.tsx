/*
 * Places a segmented row with the tabs `home` and `mine` above the copy trading content. The row
 * keeps no state itself: `useCopyingPart` supplies its value and `showCopyingPart` receives the
 * choice.
 */
import { useText } from '@/texts';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { CopyTrading } from './CopyTrading';
import { type CopyingPart, showCopyingPart, useCopyingPart } from './copyingPart';

/** Copy trading as a part of the futures page. */
export function CopyTradingSection() {
  const t = useText();
  return (
    <>
      <TabRow<CopyingPart>
        kind="segmented"
        size="small"
        tabs={[
          { value: 'home', label: t('trade_copyFollow') },
          { value: 'mine', label: t('trade_mine') },
        ]}
        value={useCopyingPart()}
        onChange={showCopyingPart}
      />
      <CopyTrading />
    </>
  );
}
