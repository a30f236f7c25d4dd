/*
 * Opens a sheet with two tabs, one with shortcut buttons and one with activities, and runs what
 * the user chose once the sheet has returned it. The shortcuts are plain data with an icon, a text
 * key and a function. A tap hands that function to the sheet's `close`, which makes it the result
 * that the awaiting opener receives and calls. No shortcut therefore runs from inside the sheet.
 */
import {
  ArrowLeftRight,
  Calculator,
  FileText,
  ListChecks,
  type LucideIcon,
  MessageSquareText,
  Settings2,
} from 'lucide-react';
import { useState } from 'react';
import type { Contract } from '@/data/futures/account';
import { checkFuturesAccountOpen, push } from '@/navigation';
import { l10nTranslate, useText } from '@/texts';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { ActivityList, openTaskSheet } from '@/views/rewards';
import { openTransferOrOfferAccount } from '../openTransfer';

/** Opens a sheet with shortcuts and current activities. */
export async function openFuturesShortcuts({ symbol, quote }: Contract): Promise<void> {
  if (!checkFuturesAccountOpen()) return;
  // Captions are text keys that are translated when the tab renders. They also serve as React
  // keys, so two entries must not share one.
  const entries = [
    {
      icon: ArrowLeftRight,
      caption: 'trade_moreTransfer',
      // Transfers concern the quote coin, while the calculator further down gets the contract's
      // symbol, although its parameter is called `coin`.
      open: () => openTransferOrOfferAccount(quote),
    },
    {
      icon: Settings2,
      caption: 'trade_moreContractSettings',
      open: () => push('/futures/settings'),
    },
    {
      icon: Calculator,
      caption: 'trade_calculator',
      open: () => push('/futuresCalculatorScreen', { coin: symbol }),
    },
    {
      icon: FileText,
      caption: 'trade_contractDetails',
      open: () => push('/futuresInformationScreen'),
    },
    {
      icon: MessageSquareText,
      caption: 'trade_moreFeedback',
      open: () => push('/personalFeedback'),
    },
    { icon: ListChecks, caption: 'trade_moreTasks', open: openTaskSheet },
  ];
  const open = await openSheet<() => unknown>({
    label: l10nTranslate('trade_moreQuickAccess'),
    // `close` takes the chosen function as the sheet's result, so it can be passed on as
    // `onChoose` unchanged.
    content: (close) => <MoreTabs entries={entries} onChoose={close} />,
  });
  // Without a chosen function there is nothing to run. After a tap on an activity this calls an
  // empty function, as the list has already opened it.
  open?.();
}

interface MoreTabsProps {
  readonly entries: readonly { icon: LucideIcon; caption: string; open: () => unknown }[];
  /**
   * Expects the function itself. Calling it in the tab would start the navigation while the sheet
   * is still open.
   */
  readonly onChoose: (open: () => unknown) => void;
}

type MoreTab = 'quickAccess' | 'activities';

function MoreTabs({ entries, onChoose }: MoreTabsProps) {
  const t = useText();
  // The tab is kept in the sheet's content, so a newly opened sheet starts with the shortcuts.
  const [tab, setTab] = useState<MoreTab>('quickAccess');
  return (
    <Tabs
      tabs={[
        { value: 'quickAccess', label: t('trade_moreQuickAccess') },
        { value: 'activities', label: t('trade_moreActivityCenter') },
      ]}
      value={tab}
      onChange={setTab}
    >
      <TabBar />
      <TabPages<MoreTab>>
        {(visibleTab) =>
          visibleTab === 'activities' ? (
            <div className="max-h-[50dvh] overflow-y-auto overscroll-contain pt-3">
              {/* Only closes the sheet, as the list itself opens the activity. */}
              <ActivityList onOpen={() => onChoose(() => {})} />
            </div>
          ) : (
            <div className="grid grid-cols-4 gap-y-4 py-3">
              {entries.map(({ icon, caption, open }) => (
                <IconCaptionButton
                  key={caption}
                  icon={icon}
                  caption={t(caption)}
                  onClick={() => onChoose(open)}
                />
              ))}
            </div>
          )
        }
      </TabPages>
    </Tabs>
  );
}
