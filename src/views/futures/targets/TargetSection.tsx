import type { ReactNode } from 'react';
import type { Contract } from '@/data/futures/account';
import type { TargetKind } from '@/data/futures/orders';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { contractFigures } from '../labels/contractFigures';
import { priceDecimals } from '../sheets/PriceEntry';
import { ChoiceTitle } from './ChoiceTitle';
import { type Aimed, aimOf, followingPrice, type TargetEntry, withAim } from './TargetEntry';
import { TargetSentence } from './TargetSentence';

const WORDS = {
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

const AIMS = ['profit', 'return'] as const;

interface TargetSectionProps {
  readonly entry: TargetEntry;
  readonly onChange: (entry: TargetEntry) => void;
  readonly aimed: Aimed;
  readonly contract: Contract;
  /** For a target with a price and a quantity of its own. */
  readonly children?: ReactNode;
}

/** One target: its price, and what it brings. Each follows the other. */
export function TargetSection({ entry, onChange, aimed, contract, children }: TargetSectionProps) {
  const t = useText();
  const words = WORDS[aimed.kind];
  const pricePlaces = priceDecimals(contract);
  const { moneyPlaces } = contractFigures(contract);
  const { text, isLoss } = aimOf(entry, aimed);
  const isMoney = entry.aim === 'profit';

  async function chooseAim() {
    const chosen = await chooseOption({
      title: t('trade_tpslType'),
      options: [t('trade_tpslTypePnl'), t('trade_tpslTypeRoi')],
      selected: AIMS.indexOf(entry.aim),
    });
    const aim = AIMS[chosen ?? -1];
    if (aim) onChange({ ...followingPrice(entry), aim });
  }

  return (
    <section className="space-y-3">
      <ChoiceTitle
        title={t(children ? words.settings : words.market)}
        options={[
          { value: 'latest', label: t('trade_latestPrice') },
          { value: 'mark', label: t('trade_markPrice') },
        ]}
        value={entry.basis}
        onChange={(basis) => onChange({ ...entry, basis })}
      />
      <div className="flex flex-wrap gap-2 *:min-w-36 *:flex-1">
        <AmountField
          label={t(words.trigger)}
          labelInside
          value={entry.triggerPrice}
          onChange={(triggerPrice) => onChange({ ...followingPrice(entry), triggerPrice })}
          decimals={pricePlaces}
          unit={contract.quote}
        />
        <AmountField
          label={t(words[entry.aim])}
          labelInside
          leading={text && <span className="text-secondary">{isLoss ? '-' : '+'}</span>}
          value={text}
          onChange={(typed) => onChange(withAim(entry, typed, aimed, pricePlaces))}
          decimals={isMoney ? moneyPlaces : 2}
          unit={isMoney ? contract.quote : '%'}
          onUnitClick={chooseAim}
        />
      </div>
      <TargetSentence entry={entry} aimed={aimed} contract={contract} />
      {children}
    </section>
  );
}
