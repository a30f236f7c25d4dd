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

type Operation = 'add' | 'reduce';

const LABELS = {
  add: { tab: 'trade_addMargin', amount: 'trade_addMarginAmount' },
  reduce: { tab: 'trade_reduceMargin', amount: 'trade_reduceMarginAmount' },
} as const;

/** Adds margin to an isolated position, or removes it. */
export function MarginSheet(props: PositionSheetProps) {
  const t = useText();
  const [operation, setOperation] = useState<Operation>('add');
  return (
    <div className="flex flex-col gap-4">
      <TabRow<Operation>
        kind="segmented"
        size="small"
        className=""
        tabs={[
          { value: 'add', label: t(LABELS.add.tab) },
          { value: 'reduce', label: t(LABELS.reduce.tab) },
        ]}
        value={operation}
        onChange={setOperation}
      />
      <MarginPage key={operation} operation={operation} {...props} />
    </div>
  );
}

const PERCENTAGES = [10, 20, 50, 100];

function MarginPage({
  operation,
  position,
  contract,
  onDone,
}: PositionSheetProps & { operation: Operation }) {
  const t = useText();
  const { send, isSending } = useChangePosition(positionActionKey(position.id, 'margin'));
  /**
   * Null while a percentage is selected: the amount is then calculated, as the available margin
   * changes with the price.
   */
  const [typedAmount, setTypedAmount] = useState<string | null>('');
  const [selection, setSelection] = useState({ percent: 0 });
  const format = contractFormatters(contract);
  const { marginCoin, leverageLevel } = position;
  const holding = holdingOf(position, contract);
  const markPrice = useMarkPrice(position);
  const available = useFuturesMoney(marginCoin)('availableAmount');
  const currentMax =
    operation === 'add'
      ? available
      : removableMargin(holding, markPrice, new Decimal(leverageLevel));
  const maxAmount = useFrozenWhileSending(currentMax, isSending);
  const percentageBase = usePercentageBase(maxAmount, selection);
  const amountAtPercent = percentageBase
    ?.times(selection.percent)
    .div(100)
    .toDecimalPlaces(format.moneyDecimals);
  const amount = typedAmount ?? amountAtPercent?.toString() ?? '';
  const parsedAmount = tryParseDecimal(amount) ?? new Decimal(0);
  const margin = whenKnown({ margin: holding.margin }, (values) =>
    operation === 'add' ? values.margin.plus(parsedAmount) : values.margin.minus(parsedAmount),
  );
  const isTooMuch = maxAmount !== null && parsedAmount.gt(maxAmount);
  const liquidation = isTooMuch ? null : isolatedLiquidationPrice({ ...holding, margin });

  async function confirm() {
    if (!parsedAmount.gt(0)) return showToast(t('trade_enterCount'));
    if (await send(adjustMarginAction(position, operation === 'add' ? amount : `-${amount}`)))
      onDone();
  }

  return (
    <>
      <AmountField
        label={t(LABELS[operation].amount)}
        labelInside
        value={amount}
        onChange={(text) => {
          setTypedAmount(text);
          setSelection({ percent: 0 });
        }}
        decimals={format.moneyDecimals}
        unit={marginCoin}
      />
      <div className="grid grid-cols-4 gap-2">
        {PERCENTAGES.map((percent) => (
          <Chip
            key={percent}
            label={`${percent}%`}
            selected={percent === selection.percent}
            onClick={() => {
              setSelection({ percent });
              setTypedAmount(null);
            }}
          />
        ))}
      </div>
      <LabelledValue
        label={t('trade_available')}
        value={`${format.money(maxAmount)} ${marginCoin}`}
      />
      <Card className="border px-3 py-1">
        <LabelledValue
          label={t('trade_positionQuantity')}
          value={`${format.coins(positionSize(holding, markPrice))} ${contract.base}`}
        />
        <LabelledValue
          label={t('trade_positionMargins')}
          value={`${format.money(holding.margin ?? null)} ${marginCoin}`}
        />
        <LabelledValue
          label={t('trade_forecastLiqPrice')}
          value={format.liquidation(liquidation, t)}
        />
      </Card>
      <SheetFooter>
        <Button label={t(LABELS[operation].amount)} loading={isSending} onClick={confirm} />
      </SheetFooter>
    </>
  );
}
