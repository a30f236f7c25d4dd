/*
 * Opens a sheet with a single grid of shortcuts for a contract, after checking that the user has a
 * futures account. A tapped button closes the sheet with its function as the result, and that
 * function runs only after the wait for the sheet is over.
 */
import { ArrowLeftRight, Calculator, FileText, MessageSquareText, Settings2 } from 'lucide-react';
import type { Contract } from '@/data/futuresAccount';
import { checkFuturesAccountOpen, push, pushUnlessCurrent } from '@/navigation';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { openTransfer } from '../openTransfer';

/** What is near at hand while trading a contract. */
export async function openMore({ symbol, quote }: Contract): Promise<void> {
  if (!checkFuturesAccountOpen()) return;
  const entries = [
    { icon: ArrowLeftRight, caption: 'trade_moreTransfer', open: () => openTransfer(quote) },
    {
      icon: Settings2,
      caption: 'trade_moreContractSettings',
      // The session is read on tapping, not when the sheet opens, so a token that was lost in
      // between leads to the login page instead of the settings.
      open: () =>
        currentSession().token ? push('/futures/settings') : pushUnlessCurrent('/login'),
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
  ];
  const open = await openSheet<() => unknown>({
    title: l10nTranslate('trade_moreQuickAccess'),
    content: (close) => (
      <div className="grid grid-cols-4 gap-y-4 py-3">
        {entries.map(({ caption, ...entry }) => (
          <IconCaptionButton
            key={caption}
            icon={entry.icon}
            caption={l10nTranslate(caption)}
            onClick={() => close(entry.open)}
          />
        ))}
      </div>
    ),
  });
  // Does nothing if the sheet ends without a choice.
  open?.();
}
