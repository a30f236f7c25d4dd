import { useState } from 'react';
import {
  adjustMarginAction,
  holdingOf,
  positionActionKey,
  useFuturesMoney,
  useMarkPrice,
} from '@/data/futures/account';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { isolatedLiquidationPrice, positionSize, removableMargin, whenKnown } from '@/lib/futures';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { Chip } from '@/ui-kit/Chip/Chip';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { showToast } from '@/ui-kit/Toast/showToast';
import { contractFormatters } from '../labels/contractFormatters';
import { useChangePosition } from '../sending/useChangePosition';
import type { PositionSheetProps } from './openPositionSheet';
import { useFrozenWhileSending } from './useFrozenWhileSending';
import { usePercentageBase } from './usePercentageBase';

type Way = 'add' | 'reduce';

const WORDS = {
  add: { tab: 'trade_addMargin', amount: 'trade_addMarginAmount' },
  reduce: { tab: 'trade_reduceMargin', amount: 'trade_reduceMarginAmount' },
} as const;

/** Adds margin to an isolated position, or removes it. */
export function MarginSheet(props: PositionSheetProps) {
  const t = useText();
  const [way, setWay] = useState<Way>('add');
  return (
    <div className="flex flex-col gap-4">
      <TabRow<Way>
        kind="segmented"
        size="small"
        className=""
        tabs={[
          { value: 'add', label: t(WORDS.add.tab) },
          { value: 'reduce', label: t(WORDS.reduce.tab) },
        ]}
        value={way}
        onChange={setWay}
      />
      <MarginPage key={way} way={way} {...props} />
    </div>
  );
}

const SHARES = [10, 20, 50, 100];

function MarginPage({ way, position, contract, onDone }: PositionSheetProps & { way: Way }) {
  const t = useText();
  const { send, isSending } = useChangePosition(positionActionKey(position.id, 'margin'));
  /**
   * Null while a percentage is selected: the amount is then calculated, as the available margin
   * changes with the price.
   */
  const [entered, setEntered] = useState<string | null>('');
  const [share, setShare] = useState({ percent: 0 });
  const figures = contractFormatters(contract);
  const { marginCoin, leverageLevel } = position;
  const holding = holdingOf(position, contract);
  const markPrice = useMarkPrice(position);
  const free = useFuturesMoney(marginCoin)('availableAmount');
  const movable =
    way === 'add' ? free : removableMargin(holding, markPrice, new Decimal(leverageLevel));
  const most = useFrozenWhileSending(movable, isSending);
  const base = usePercentageBase(most, share);
  const part = base?.times(share.percent).div(100).toDecimalPlaces(figures.moneyPlaces);
  const amount = entered ?? part?.toString() ?? '';
  const typed = tryParseDecimal(amount) ?? new Decimal(0);
  const margin = whenKnown({ margin: holding.margin }, (known) =>
    way === 'add' ? known.margin.plus(typed) : known.margin.minus(typed),
  );
  const isTooMuch = most !== null && typed.gt(most);
  const liquidation = isTooMuch ? null : isolatedLiquidationPrice({ ...holding, margin });

  async function confirm() {
    if (!typed.gt(0)) return showToast(t('trade_enterCount'));
    if (await send(adjustMarginAction(position, way === 'add' ? amount : `-${amount}`))) onDone();
  }

  return (
    <>
      <AmountField
        label={t(WORDS[way].amount)}
        labelInside
        value={amount}
        onChange={(text) => {
          setEntered(text);
          setShare({ percent: 0 });
        }}
        decimals={figures.moneyPlaces}
        unit={marginCoin}
      />
      <div className="grid grid-cols-4 gap-2">
        {SHARES.map((percent) => (
          <Chip
            key={percent}
            label={`${percent}%`}
            selected={percent === share.percent}
            onClick={() => {
              setShare({ percent });
              setEntered(null);
            }}
          />
        ))}
      </div>
      <LabelledValue label={t('trade_available')} value={`${figures.money(most)} ${marginCoin}`} />
      <Card className="border px-3 py-1">
        <LabelledValue
          label={t('trade_positionQuantity')}
          value={`${figures.coins(positionSize(holding, markPrice))} ${contract.base}`}
        />
        <LabelledValue
          label={t('trade_positionMargins')}
          value={`${figures.money(holding.margin ?? null)} ${marginCoin}`}
        />
        <LabelledValue
          label={t('trade_forecastLiqPrice')}
          value={figures.liquidation(liquidation, t)}
        />
      </Card>
      <SheetFooter>
        <Button label={t(WORDS[way].amount)} loading={isSending} onClick={confirm} />
      </SheetFooter>
    </>
  );
}
