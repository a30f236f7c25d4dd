import { type Dispatch, type SetStateAction, useRef, useState } from 'react';
import { type Contract, positionActionKey, useFuturesMoney } from '@/data/futures/account';
import {
  type FuturesOrderRequest,
  OrderTypeCode,
  useReloadFuturesTrading,
} from '@/data/futures/orders';
import { useFullTicker } from '@/data/markets';
import { useIsSending } from '@/data/sending';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsToContracts, orderVolume, percentOfMax, typedToCoins } from '@/lib/futures';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { showToast } from '@/ui-kit/Toast/showToast';
import { usePrefilledPrice } from '@/views/trade';
import { contractFormatters } from '../labels/contractFormatters';
import { sendFuturesOrder } from '../sending/sendFuturesOrder';
import { priceDecimals } from './LimitPriceField';
import type { PositionSheetProps } from './openPositionSheet';
import { PositionHead } from './PositionHead';
import { useFrozenWhileSending } from './useFrozenWhileSending';
import { usePercentageBase } from './usePercentageBase';

type Kind = 'market' | 'limit';

/** Adds to a position, with its leverage and margin mode. */
export function IncreasePositionSheet({ position, contract, onDone }: PositionSheetProps) {
  const t = useText();
  const reload = useReloadFuturesTrading();
  const key = positionActionKey(position.id, 'addition');
  const isSending = useIsSending(key);
  const [kind, setKind] = useState<Kind>('market');
  const [limitPrice, setLimitPrice] = useState('');
  const [amount, setAmount] = useState('');
  const [percent, setPercent] = useState(0);

  const { symbol, marginCoin, leverageLevel } = position;
  const format = contractFormatters(contract);
  const available = useFrozenWhileSending(
    useFuturesMoney(marginCoin)('availableAmount'),
    isSending,
  );
  const lastPrice = useFullTicker('future', symbol, (ticker) => ticker?.close) ?? '';
  const isLive = useFullTicker('future', symbol, (ticker) => ticker?.isLive ?? false);

  const atMarket = kind === 'market';
  const price = tryParseDecimal(atMarket ? lastPrice : limitPrice);
  const marginAtPercent = percentOfMax(usePercentageBase(available, percent), new Decimal(percent));
  const margin = percent > 0 ? marginAtPercent : tryParseDecimal(amount);
  const multiplier = new Decimal(contract.multiplier);
  const contracts = coinsToContracts(
    typedToCoins(margin, 'cost', price, new Decimal(leverageLevel)),
    multiplier,
  );

  async function confirm() {
    if (!margin) return showToast(t('trade_enterCount'));
    if (atMarket && !isLive) return showToast(t('trade_noPriceYet'));
    if (!price?.gt(0)) return showToast(t('trade_enterPrice'));
    if (available && margin.gt(available)) return showToast(t('trade_costMarginUnder'));
    const volume = orderVolume(contracts, atMarket, multiplier, price);
    if (!volume?.gt(0)) return showToast(t('trade_enterCount'));
    const request: FuturesOrderRequest = {
      contractId: position.contractId,
      marginMode: position.positionType,
      leverage: leverageLevel,
      open: true,
      buy: position.orderSide === 'BUY',
      type: atMarket ? OrderTypeCode.market : OrderTypeCode.goodTillCancelled,
      price: atMarket ? null : price.toString(),
      volume: volume.toString(),
      // Without this ID, the order would open another position.
      ...(position.mergeSplitMode === 'separate' && { positionId: position.id }),
    };
    const outcome = await sendFuturesOrder(key, request, {
      placed: t('trade_operationSuccessful'),
      // Wait for a pending change of the margin. If its response is missing, the position's margin
      // shows whether it went through, and this order would change that margin as well.
      awaits: [positionActionKey(position.id, 'margin')],
    });
    if (outcome) reload();
    if (outcome?.kind === 'placed') onDone();
  }

  return (
    <div className="flex flex-col gap-4">
      <TabRow<Kind>
        size="small"
        className=""
        tabs={[
          { value: 'market', label: t('trade_marketOrder') },
          { value: 'limit', label: t('trade_limitOrder') },
        ]}
        value={kind}
        onChange={setKind}
      />
      <PositionHead position={position} contract={contract} />
      {atMarket ? (
        <p className="flex h-11 items-center rounded-[10px] bg-fill px-3 text-14 text-secondary">
          {t('trade_bestMarketPrice')}
        </p>
      ) : (
        <LimitPrice contract={contract} price={limitPrice} edit={setLimitPrice} />
      )}
      <AmountField
        label={percent > 0 ? `${percent}%` : t('trade_margin')}
        aria-label={t('trade_margin')}
        labelInside
        value={amount}
        onChange={(text) => {
          setAmount(text);
          setPercent(0);
        }}
        decimals={format.moneyDecimals}
        unit={marginCoin}
      />
      <PercentStepSlider
        label={t('trade_margin')}
        value={percent}
        onChange={(next) => {
          setPercent(next);
          setAmount('');
        }}
      />
      <div>
        <LabelledValue
          label={t('trade_canOpen')}
          value={`${format.money(available)} ${marginCoin}`}
        />
        <LabelledValue
          label={t('trade_quantity')}
          value={`${format.coins(contracts?.times(multiplier) ?? null)} ${contract.base}`}
        />
      </div>
      <SheetFooter>
        <Button label={t('trade_confirm')} loading={isSending} onClick={confirm} />
      </SheetFooter>
    </div>
  );
}

interface LimitPriceProps {
  readonly contract: Contract;
  readonly price: string;
  readonly edit: Dispatch<SetStateAction<string>>;
}

function LimitPrice({ contract, price, edit }: LimitPriceProps) {
  const t = useText();
  const { symbol, quote, pricePrecision } = contract;
  const field = useRef<HTMLInputElement>(null);
  const lastPrice = useFullTicker('future', symbol, (ticker) => ticker?.close) ?? '';
  const isLive = useFullTicker('future', symbol, (ticker) => ticker?.isLive ?? false);
  usePrefilledPrice({ field, price, lastPrice, isLive, decimals: pricePrecision, edit });
  return (
    <AmountField
      ref={field}
      label={t('trade_orderPrice')}
      labelInside
      value={price}
      onChange={edit}
      decimals={priceDecimals(contract)}
      unit={quote}
    />
  );
}
