import { useRef, useState } from 'react';
import {
  type CompletePosition,
  holdingOf,
  positionActionKey,
  useFeeRates,
  useMarkPrice,
} from '@/data/futures/account';
import {
  type FuturesOrderRequest,
  OrderTypeCode,
  useReloadFuturesTrading,
} from '@/data/futures/orders';
import { liveMarkPrice, useFullTicker } from '@/data/markets';
import { useIsSending } from '@/data/sending';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { closingEstimate, contractsToCoins } from '@/lib/futures';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { showToast } from '@/ui-kit/Toast/showToast';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { usePrefilledPrice } from '@/views/trade';
import { contractFormatters } from '../labels/contractFormatters';
import { sendFuturesOrder } from '../sending/sendFuturesOrder';
import { LimitPriceField } from './LimitPriceField';
import type { PositionSheetProps } from './openPositionSheet';
import { PartInput } from './PartInput';
import { PositionHead } from './PositionHead';
import { contractsOfPart, type PositionPart, WHOLE_POSITION } from './PositionPart';

const closingRequest = (
  position: CompletePosition,
  contracts: Decimal,
  price: string | null,
): FuturesOrderRequest => ({
  contractId: position.contractId,
  marginMode: position.positionType,
  leverage: position.leverageLevel,
  open: false,
  buy: position.orderSide === 'SELL',
  type: price === null ? OrderTypeCode.market : OrderTypeCode.goodTillCancelled,
  price,
  volume: contracts.toString(),
  orderUnit: 2,
  ...(position.mergeSplitMode === 'separate' && { positionId: position.id }),
});

/** Closes a position completely or in part, with a market or limit order. */
export function ClosingSheet({ position, contract, onDone }: PositionSheetProps) {
  const t = useText();
  const reload = useReloadFuturesTrading();
  const key = positionActionKey(position.id, 'partialClose');
  const isSending = useIsSending(key);
  const [part, setPart] = useState<PositionPart>(WHOLE_POSITION);
  const [limitPrice, setLimitPrice] = useState<string | null>(null);
  const limitPriceField = useRef<HTMLInputElement>(null);

  const format = contractFormatters(contract);
  const markPrice = useMarkPrice(position);
  const livePrice = useFullTicker('future', position.symbol, liveMarkPrice);
  usePrefilledPrice({
    field: limitPriceField,
    price: limitPrice ?? '',
    lastPrice: livePrice,
    isLive: limitPrice !== null && livePrice !== '',
    decimals: contract.pricePrecision,
    edit: (change) => setLimitPrice((current) => (current === null ? null : change(current))),
  });
  const rates = useFeeRates();
  const multiplier = new Decimal(contract.multiplier);
  const closable = tryParseDecimal(position.canCloseVolume);
  const contracts = contractsOfPart(part, closable, contract);
  const estimate = closingEstimate(
    holdingOf(position, contract),
    contractsToCoins(contracts, multiplier),
    {
      price: limitPrice === null ? markPrice : tryParseDecimal(limitPrice),
      feeRate: tryParseDecimal(limitPrice === null ? rates?.closeTakerFee : rates?.closeMakerFee),
      isolated: position.positionType === 'isolated',
    },
  );

  async function confirm() {
    if (!contracts?.gt(0)) return showToast(t('trade_enterCount'));
    if (limitPrice !== null && !tryParseDecimal(limitPrice)?.gt(0))
      return showToast(t('trade_enterPrice'));
    const outcome = await sendFuturesOrder(key, closingRequest(position, contracts, limitPrice), {
      placed: t('trade_orderPlacedSuccessfully'),
    });
    if (outcome) reload();
    if (outcome?.kind === 'placed') onDone();
  }

  const estimates = [
    { label: 'trade_expectedPl', value: format.signedMoney(estimate.profit), hasSign: true },
    { label: 'trade_estFee', value: format.money(estimate.fee), hasSign: false },
    { label: 'trade_positionEstProfit', value: format.signedMoney(estimate.net), hasSign: true },
  ];
  return (
    <div className="space-y-4">
      <PositionHead position={position} contract={contract} />
      <LimitPriceField
        contract={contract}
        price={limitPrice}
        onChange={setLimitPrice}
        defaultPrice=""
        ref={limitPriceField}
      />
      <PartInput
        label={t('trade_quantity')}
        contract={contract}
        part={part}
        onChange={setPart}
        maxContracts={closable}
      />
      <div>
        <LabelledValue
          label={t('trade_canClose')}
          value={`${format.coins(contractsToCoins(closable, multiplier))} ${contract.base}`}
        />
        {estimates.map(({ label, value, hasSign }) => (
          <LabelledValue
            key={label}
            label={t(label)}
            value={`${value} ${position.marginCoin}`}
            valueClassName={hasSign ? signedValueColour(value, 'text-primary') : ''}
          />
        ))}
      </div>
      <SheetFooter>
        <Button label={t('trade_confirm')} loading={isSending} onClick={confirm} />
      </SheetFooter>
    </div>
  );
}
