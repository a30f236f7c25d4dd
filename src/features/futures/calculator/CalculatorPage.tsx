import { type ReactNode, useState } from 'react';
import {
  type Contract,
  maxContractLeverage,
  positionLimitAtLeverage,
  useFuturesConfig,
} from '@/data/futures/account';
import type { Side } from '@/lib/futures';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { contractFormatters } from '@/views/futures';
import { LeverageInput } from '../settings/LeverageInput';
import { CalculatorResult } from './CalculatorResult';
import { type CalculatorKind, EMPTY_TRADE, isComplete, type Trade } from './calculator';
import { ReturnField } from './ReturnField';
import { SideSwitch } from './SideSwitch';

const DEFAULT_LEVERAGE = 5;
const MAX_DECIMALS = 8;

interface CalculatorPageProps {
  readonly kind: CalculatorKind;
  readonly contract: Contract;
  /**
   * Number that changes whenever the user switches between the calculators. That clears the fields.
   */
  readonly visit: number;
}

/** One of the three calculators: the fields, and the result below them. */
export function CalculatorPage({ kind, contract, visit }: CalculatorPageProps) {
  const t = useText();
  const config = useFuturesConfig(contract).data;
  const maxLeverage = maxContractLeverage(contract);
  const defaultLeverage = config?.nowLevel ?? Math.min(DEFAULT_LEVERAGE, maxLeverage);
  const [entered, setEntered] = useState<Omit<Trade, 'leverage'> & { leverage: number | null }>({
    ...EMPTY_TRADE,
    side: 'long',
    leverage: null,
    isCross: kind !== 'target',
  });
  const trade: Trade = { ...entered, leverage: entered.leverage ?? defaultLeverage };
  // Entries that the result belongs to. When the user changes one, the result disappears.
  const [calculatedEntries, setCalculatedEntries] = useState<typeof entered | null>(null);
  const change = (part: Partial<Trade>) => setEntered({ ...entered, ...part });
  const [lastVisit, setLastVisit] = useState(visit);
  if (visit !== lastVisit) {
    setLastVisit(visit);
    setEntered({ ...entered, ...EMPTY_TRADE });
  }
  const changeSide = (side: Side) => setEntered({ ...entered, ...EMPTY_TRADE, side });

  const { base, quote, quantityPrecision, pricePrecision = MAX_DECIMALS } = contract;
  const field = (name: keyof typeof EMPTY_TRADE, label: string, unit: string, decimals: number) => (
    <AmountField
      label={t(label)}
      labelInside
      value={trade[name]}
      onChange={(text) => change({ [name]: text })}
      decimals={decimals}
      unit={unit}
    />
  );
  const openPrice = field('openPrice', 'trade_calculatorOpenPositionPrice', quote, pricePrecision);
  const fields: Readonly<Record<CalculatorKind, ReactNode>> = {
    profit: (
      <>
        {openPrice}
        {field('closePrice', 'trade_closePrice', quote, pricePrecision)}
        {field('quantity', 'trade_quantity', base, quantityPrecision)}
      </>
    ),
    target: (
      <>
        {openPrice}
        <ReturnField value={trade.rate} onChange={(rate) => change({ rate })} />
      </>
    ),
    liquidation: (
      <>
        {openPrice}
        {field('quantity', 'trade_historyPositionQuantity', base, quantityPrecision)}
        {trade.isCross && field('balance', 'trade_availableBalance', quote, MAX_DECIMALS)}
      </>
    ),
  };
  const maxQuantity = config ? positionLimitAtLeverage(config, trade.side, trade.leverage) : null;

  return (
    <div className="flex flex-col gap-4 px-4 pt-4 pb-6">
      <SideSwitch side={trade.side} onChange={changeSide} />
      <div className="space-y-1.5">
        <LeverageInput
          label={t('trade_leverage')}
          value={trade.leverage}
          onChange={(leverage) => change({ leverage })}
          min={config?.minLevel ?? contract.record.minLever ?? 1}
          max={config?.maxLevel ?? maxLeverage}
          side={trade.side}
        />
        <LabelledValue
          size="small"
          label={t('trade_leverageMaxOpen')}
          value={`${contractFormatters(contract).coins(maxQuantity)} ${base}`}
        />
      </div>
      {kind === 'liquidation' && (
        <div className="space-y-2">
          <TabRow
            kind="segmented"
            size="small"
            className=""
            tabs={[
              { value: 'cross', label: t('trade_cross') },
              { value: 'isolated', label: t('trade_isolated') },
            ]}
            value={trade.isCross ? 'cross' : 'isolated'}
            onChange={(mode) => change({ isCross: mode === 'cross' })}
          />
          <p className="text-11 text-tertiary">{t('trade_calculatorCrossMarginLeverageNote')}</p>
        </div>
      )}
      {fields[kind]}
      <Button
        label={t('trade_calculatorCalculate')}
        disabled={!isComplete(kind, trade)}
        onClick={() => setCalculatedEntries(entered)}
      />
      <CalculatorResult
        kind={kind}
        contract={contract}
        trade={calculatedEntries === entered ? trade : null}
      />
      <p className="text-11 text-tertiary">{t('trade_calculatorCalculationDisclaimer')}</p>
    </div>
  );
}
