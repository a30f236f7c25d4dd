import { useState } from 'react';
import type { LeadSettings } from '@/data/copying/leading';
import { l10nTranslate, useText } from '@/texts';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { chosenPairs } from '../../copies/form/chooseCopySymbols';
import { SymbolChoice } from '../../SymbolChoice';

interface LeadSymbols {
  /** All contracts that a lead trader can offer. */
  readonly symbols: readonly string[];
  readonly selected: readonly string[];
  /** Whether new contracts are added automatically. */
  readonly leadsNew: boolean;
  /**
   * Called when the user taps the switch. Saves it immediately, even if they cancel the sheet
   * afterwards. Resolves to whether it was saved.
   */
  readonly onLeadsNew: (leadsNew: boolean) => Promise<boolean>;
}

/** Asks the lead trader which contracts others can copy. Resolves to undefined if they cancel. */
export const chooseLeadSymbols = (given: LeadSymbols) =>
  openSheet<LeadSettings | undefined>({
    title: l10nTranslate('trade_chooseLeadSymbols'),
    content: (close) => <LeadSymbolSheet {...given} onDone={close} />,
  });

function LeadSymbolSheet({
  symbols,
  selected: before,
  leadsNew: ledBefore,
  onLeadsNew,
  onDone,
}: LeadSymbols & { readonly onDone: (chosen: LeadSettings | undefined) => void }) {
  const t = useText();
  const [selected, setSelected] = useState(before);
  const [leadsNew, setLeadsNew] = useState(ledBefore);
  async function switchNew(wanted: boolean) {
    setLeadsNew(wanted);
    if (!(await onLeadsNew(wanted))) setLeadsNew(!wanted);
  }
  function confirm() {
    const { followPairs, cancelPairs } = chosenPairs(symbols, selected, false);
    onDone({
      orderPairs: followPairs,
      cancelOrderPairs: cancelPairs,
      autoFollowNewPairs: leadsNew,
    });
  }
  return (
    <div className="flex flex-col gap-3">
      <SymbolChoice symbols={symbols} selected={selected} onChange={setSelected} />
      <SwitchRow
        title={t('trade_autoLeadNew')}
        checked={leadsNew}
        onChange={switchNew}
        className=""
      />
      <SheetFooter>
        <TwoButtonBar
          secondary={{
            label: t('common_cancel'),
            onClick: () => onDone(undefined),
            'data-way-out': true,
          }}
          primary={{ label: t('common_confirm'), onClick: confirm }}
        />
      </SheetFooter>
    </div>
  );
}
