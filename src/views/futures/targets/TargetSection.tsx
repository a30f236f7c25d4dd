/*
 * Renders the title, basis switch, trigger price and profit fields of one target, and keeps no
 * state of its own. What is displayed is derived from `entry` on each render, and each edit goes
 * up through `onChange` as a complete new entry. A typed profit or return goes through
 * `applyTypedProfit`, while a new trigger price or profit type first goes through
 * `clearTypedProfit`. `scope` decides which set of labels is used.
 */
import type { ReactNode } from 'react';
import type { Contract } from '@/data/futures/account';
import type { TargetKind } from '@/data/futures/orders';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { contractFormatters } from '../labels/contractFormatters';
import { priceDecimals } from '../sheets/LimitPriceField';
import {
  applyTypedProfit,
  clearTypedProfit,
  profitFieldOf,
  type TargetEntry,
  type TargetScope,
} from './TargetEntry';
import { TargetSentence } from './TargetSentence';
import { TitleWithSwitch } from './TitleWithSwitch';

/**
 * The `profit` and `return` keys must match the values of `entry.profitType`, which is used to
 * look up the label of the second field. `satisfies` makes a missing target kind a compile error.
 */
const LABELS = {
  takeProfit: {
    market: 'trade_marketTP',
    settings: 'trade_tpSettings',
    trigger: 'trade_tPTriggerPrice',
    profit: 'trade_profitAmt',
    return: 'trade_tpslTpr',
  },
  stopLoss: {
    market: 'trade_marketSL',
    settings: 'trade_slSettings',
    trigger: 'trade_sLTriggerPrice',
    profit: 'trade_lossAmt',
    return: 'trade_tpslSlr',
  },
} as const satisfies Record<TargetKind, unknown>;

/**
 * Must have the same order as the options in `chooseProfitType`, because the option sheet works
 * with indices: 1 stands for `return` here and for the second label there.
 */
const PROFIT_TYPES = ['profit', 'return'] as const;

interface TargetSectionProps {
  readonly entry: TargetEntry;
  readonly onChange: (entry: TargetEntry) => void;
  readonly scope: TargetScope;
  readonly contract: Contract;
  /** Further fields, for a target with its own price and quantity. */
  readonly children?: ReactNode;
}

/**
 * Fields of one target: its trigger price, and the resulting profit or return. Editing one updates
 * the other.
 */
export function TargetSection({ entry, onChange, scope, contract, children }: TargetSectionProps) {
  const t = useText();
  const labels = LABELS[scope.kind];
  const decimals = priceDecimals(contract);
  const { moneyDecimals } = contractFormatters(contract);
  // The sign isn't part of the field's text: `isLoss` selects the '-' or '+' in front of it, which
  // is left out while the field is empty.
  const { text, isLoss } = profitFieldOf(entry, scope);
  const isMoney = entry.profitType === 'profit';

  async function chooseProfitType() {
    const selectedIndex = await chooseOption({
      title: t('trade_tpslType'),
      options: [t('trade_tpslTypePnl'), t('trade_tpslTypeRoi')],
      selected: PROFIT_TYPES.indexOf(entry.profitType),
    });
    // Without a selection, the index becomes -1, which yields undefined, so the entry stays as it
    // is. `??` keeps index 0, the first option.
    const profitType = PROFIT_TYPES[selectedIndex ?? -1];
    if (profitType) onChange({ ...clearTypedProfit(entry), profitType });
  }

  return (
    <section className="space-y-3">
      <TitleWithSwitch
        title={t(children ? labels.settings : labels.market)}
        options={[
          { value: 'latest', label: t('trade_latestPrice') },
          { value: 'mark', label: t('trade_markPrice') },
        ]}
        value={entry.basis}
        onChange={(basis) => onChange({ ...entry, basis })}
      />
      <div className="flex flex-wrap gap-2 *:min-w-36 *:flex-1">
        <AmountField
          label={t(labels.trigger)}
          labelInside
          value={entry.triggerPrice}
          onChange={(triggerPrice) => onChange({ ...clearTypedProfit(entry), triggerPrice })}
          decimals={decimals}
          unit={contract.quote}
        />
        <AmountField
          label={t(labels[entry.profitType])}
          labelInside
          leading={text && <span className="text-secondary">{isLoss ? '-' : '+'}</span>}
          value={text}
          onChange={(typed) => onChange(applyTypedProfit(entry, typed, scope, decimals))}
          decimals={isMoney ? moneyDecimals : 2}
          unit={isMoney ? contract.quote : '%'}
          onUnitClick={chooseProfitType}
        />
      </div>
      <TargetSentence entry={entry} scope={scope} contract={contract} />
      {children}
    </section>
  );
}
