import { useState } from 'react';
import { ALL_PAIRS } from '@/lib/copying';
import { l10nTranslate, useText } from '@/texts';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { SymbolChoice } from '../../SymbolChoice';

/** Selected contracts as the exchange expects them. A single "ALL" means all of them. */
export interface SelectedPairs {
  readonly followPairs: readonly string[];
  readonly cancelPairs: readonly string[];
  /** Whether the copy always uses the lead trader's contracts, including those added later. */
  readonly autoFollowNewPairs: boolean;
}

export function toSelectedPairs(
  symbols: readonly string[],
  selected: readonly string[],
  followsLeader = false,
): SelectedPairs {
  const isAll = followsLeader || selected.length === symbols.length;
  return {
    followPairs: isAll ? [ALL_PAIRS] : selected,
    cancelPairs: isAll ? [] : symbols.filter((symbol) => !selected.includes(symbol)),
    autoFollowNewPairs: followsLeader,
  };
}

interface SymbolSheetProps {
  readonly symbols: readonly string[];
  readonly selected: readonly string[];
  readonly followsLeader: boolean;
}

/**
 * Asks the user which of the lead trader's contracts to copy. Resolves to undefined if they cancel.
 */
export const chooseCopySymbols = (options: SymbolSheetProps): Promise<SelectedPairs | undefined> =>
  openSheet<SelectedPairs | undefined>({
    title: l10nTranslate('trade_chooseCopySymbols'),
    content: (close) => <SymbolSheet {...options} onDone={close} />,
  });

function SymbolSheet({
  symbols,
  selected: initialSelection,
  followsLeader: initiallyFollowsLeader,
  onDone,
}: SymbolSheetProps & { readonly onDone: (selected: SelectedPairs | undefined) => void }) {
  const t = useText();
  const [selected, setSelected] = useState(initialSelection);
  const [followsLeader, setFollowsLeader] = useState(initiallyFollowsLeader);
  return (
    <div className="space-y-3">
      <SwitchRow
        title={t('trade_followTraderSymbolsConfig')}
        checked={followsLeader}
        onChange={setFollowsLeader}
        className=""
      />
      {!followsLeader && (
        <SymbolChoice symbols={symbols} selected={selected} onChange={setSelected} />
      )}
      <TwoButtonBar
        secondary={{ label: t('common_cancel'), onClick: () => onDone(undefined) }}
        primary={{
          label: t('common_confirm'),
          onClick: () => onDone(toSelectedPairs(symbols, selected, followsLeader)),
        }}
      />
    </div>
  );
}
