import { useRef, useState } from 'react';
import {
  holdingOf,
  positionKey,
  useFeeRates,
  useMarkPrice,
  type WholePosition,
} from '@/data/futures/account';
import {
  type FuturesOrderRequest,
  OrderCode,
  useReloadFuturesTrading,
} from '@/data/futures/orders';
import { liveMarkPrice, useFullTicker } from '@/data/markets';
import { useIsSending } from '@/data/sending';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { closingEstimate, coinsIn } from '@/lib/futures';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { showToast } from '@/ui-kit/Toast/showToast';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { useFilledPrice } from '@/views/trade';
import { contractFigures } from '../labels/contractFigures';
import { sendFuturesOrder } from '../sending/sendFuturesOrder';
import type { PositionSheetProps } from './openPositionSheet';
import { ALL, contractsOfPart, type Part } from './Part';
import { PartInput } from './PartInput';
import { PositionHead } from './PositionHead';
import { PriceEntry } from './PriceEntry';

const closingRequest = (
  position: WholePosition,
  contracts: Decimal,
  price: string | null,
): FuturesOrderRequest => ({
  contractId: position.contractId,
  marginMode: position.positionType,
  leverage: position.leverageLevel,
  open: false,
  buy: position.orderSide === 'SELL',
  type: price === null ? OrderCode.market : OrderCode.goodTillCancelled,
  price,
  volume: contracts.toString(),
  orderUnit: 2,
  ...(position.mergeSplitMode === 'separate' && { positionId: position.id }),
});

/** Closes a part of a position, or all of it, at market or at a price. */
export function ClosingSheet({ position, contract, onDone }: PositionSheetProps) {
  const t = useText();
  const reload = useReloadFuturesTrading();
  const key = positionKey(position.id, 'partialClose');
  const isSending = useIsSending(key);
  const [part, setPart] = useState<Part>(ALL);
  const [limit, setLimit] = useState<string | null>(null);
  const limitField = useRef<HTMLInputElement>(null);

  const figures = contractFigures(contract);
  const markPrice = useMarkPrice(position);
  const livePrice = useFullTicker('future', position.symbol, liveMarkPrice);
  useFilledPrice({
    field: limitField,
    price: limit ?? '',
    lastPrice: livePrice,
    isLive: limit !== null && livePrice !== '',
    decimals: contract.pricePrecision,
    edit: (change) => setLimit((now) => (now === null ? null : change(now))),
  });
  const rates = useFeeRates();
  const multiplier = new Decimal(contract.multiplier);
  const closable = tryParseDecimal(position.canCloseVolume);
  const contracts = contractsOfPart(part, closable, contract);
  const estimate = closingEstimate(holdingOf(position, contract), coinsIn(contracts, multiplier), {
    price: limit === null ? markPrice : tryParseDecimal(limit),
    feeRate: tryParseDecimal(limit === null ? rates?.closeTakerFee : rates?.closeMakerFee),
    isolated: position.positionType === 'isolated',
  });

  async function confirm() {
    if (!contracts?.gt(0)) return showToast(t('trade_enterCount'));
    if (limit !== null && !tryParseDecimal(limit)?.gt(0)) return showToast(t('trade_enterPrice'));
    const outcome = await sendFuturesOrder(key, closingRequest(position, contracts, limit), {
      placed: t('trade_orderPlacedSuccessfully'),
    });
    if (outcome) reload();
    if (outcome?.kind === 'placed') onDone();
  }

  const estimates = [
    { label: 'trade_expectedPl', value: figures.signedMoney(estimate.profit), hasSign: true },
    { label: 'trade_estFee', value: figures.money(estimate.fee), hasSign: false },
    { label: 'trade_positionEstProfit', value: figures.signedMoney(estimate.net), hasSign: true },
  ];
  return (
    <div className="space-y-4">
      <PositionHead position={position} contract={contract} />
      <PriceEntry contract={contract} price={limit} onChange={setLimit} usual="" ref={limitField} />
      <PartInput
        label={t('trade_quantity')}
        contract={contract}
        part={part}
        onChange={setPart}
        most={closable}
      />
      <div>
        <LabelFigure
          label={t('trade_canClose')}
          value={`${figures.coins(coinsIn(closable, multiplier))} ${contract.base}`}
        />
        {estimates.map(({ label, value, hasSign }) => (
          <LabelFigure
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
