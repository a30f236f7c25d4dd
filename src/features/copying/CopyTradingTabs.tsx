/*
 * Places a segmented row with two tabs above the copy trading content. `CopyTrading` needs no
 * props, as it reads the selected tab with the same `useCopyTradingTab` hook that supplies the
 * row's value.
 */
import { useText } from '@/texts';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { CopyTrading } from './CopyTrading';
import { type CopyTradingTab, showCopyTradingTab, useCopyTradingTab } from './copyTradingTab';

/** Copy trading inside the futures page, with its own tabs. */
export function CopyTradingTabs() {
  const t = useText();
  return (
    <>
      <TabRow<CopyTradingTab>
        kind="segmented"
        size="small"
        tabs={[
          { value: 'home', label: t('trade_copyFollow') },
          { value: 'mine', label: t('trade_mine') },
        ]}
        value={useCopyTradingTab()}
        onChange={showCopyTradingTab}
      />
      <CopyTrading />
    </>
  );
}
