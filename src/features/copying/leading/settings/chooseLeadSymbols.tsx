import { useState } from 'react';
import type { LeadSettings } from '@/data/copying/leading';
import { l10nTranslate, useText } from '@/texts';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { toSelectedPairs } from '../../copies/form/chooseCopySymbols';
import { SymbolChoice } from '../../SymbolChoice';

interface LeadSymbolOptions {
  /** All contracts that a lead trader can offer. */
  readonly symbols: readonly string[];
  readonly selected: readonly string[];
  /** Whether contracts that the exchange adds later are selected automatically. */
  readonly addsNewContracts: boolean;
  /**
   * Called when the user taps the switch. Saves it immediately, even if they cancel the sheet
   * afterwards. Resolves to whether it was saved.
   */
  readonly onAddsNewContractsChange: (addsNewContracts: boolean) => Promise<boolean>;
}

/** Asks the lead trader which contracts others can copy. Resolves to undefined if they cancel. */
export const chooseLeadSymbols = (options: LeadSymbolOptions) =>
  openSheet<LeadSettings | undefined>({
    title: l10nTranslate('trade_chooseLeadSymbols'),
    content: (close) => <LeadSymbolSheet {...options} onDone={close} />,
  });

function LeadSymbolSheet({
  symbols,
  selected: initialSelection,
  addsNewContracts: initiallyAddsNewContracts,
  onAddsNewContractsChange,
  onDone,
}: LeadSymbolOptions & { readonly onDone: (selected: LeadSettings | undefined) => void }) {
  const t = useText();
  const [selected, setSelected] = useState(initialSelection);
  const [addsNewContracts, setAddsNewContracts] = useState(initiallyAddsNewContracts);
  async function switchAddingNewContracts(isOn: boolean) {
    setAddsNewContracts(isOn);
    if (!(await onAddsNewContractsChange(isOn))) setAddsNewContracts(!isOn);
  }
  function confirm() {
    const { followPairs, cancelPairs } = toSelectedPairs(symbols, selected);
    onDone({
      orderPairs: followPairs,
      cancelOrderPairs: cancelPairs,
      autoFollowNewPairs: addsNewContracts,
    });
  }
  return (
    <div className="flex flex-col gap-3">
      <SymbolChoice symbols={symbols} selected={selected} onChange={setSelected} />
      <SwitchRow
        title={t('trade_autoLeadNew')}
        checked={addsNewContracts}
        onChange={switchAddingNewContracts}
        className=""
      />
      <SheetFooter>
        <TwoButtonBar
          secondary={{
            label: t('common_cancel'),
            onClick: () => onDone(undefined),
            'data-leave-button': true,
          }}
          primary={{ label: t('common_confirm'), onClick: confirm }}
        />
      </SheetFooter>
    </div>
  );
}
