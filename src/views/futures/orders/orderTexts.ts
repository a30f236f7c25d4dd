import {
  type FuturesOrder,
  type FuturesOrderBase,
  type FuturesTriggerOrder,
  isTarget,
  OrderCode,
  OrderStatus,
  TriggerKind,
} from '@/data/futures/orders';
import type { MarketSymbol } from '@/data/markets';
import { type DecimalInput, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { coinsIn, coinsOfMarketOrder, contractsIn, type Figure, type Way } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { NONE } from '../labels/contractFigures';
import { TARGET_WORDS } from '../labels/positionWords';

type Translate = (key: string) => string;

const multiplierOf = ({ multiplier }: FuturesOrderBase, contract: MarketSymbol | undefined) =>
  tryParseDecimal(contract?.multiplier ?? multiplier);

/** Of quantities and prices. Not all records name them. */
const unitsOf = (order: FuturesOrderBase, contract: MarketSymbol | undefined) => ({
  base: contract?.base || order.base,
  quote: contract?.quote || order.quote,
});

/** In coins; an opening order at market names its value: the nearest whole contracts. */
function coinsOf(
  order: FuturesOrderBase & { readonly type: number },
  contract: MarketSymbol | undefined,
  fillPrice: Figure,
  triggerPrice?: Figure,
): Figure {
  const volume = tryParseDecimal(order.volume);
  const multiplier = multiplierOf(order, contract);
  if (order.type === OrderCode.market && order.open === 'OPEN') {
    const coins = coinsOfMarketOrder(volume, fillPrice, triggerPrice);
    const contracts = contractsIn(coins?.plus(multiplier?.div(2) ?? 0), multiplier);
    return contracts ? coinsIn(contracts, multiplier) : coins;
  }
  return volume && multiplier && volume.times(multiplier);
}

/** How prices and quantities of a contract are written. */
function writerOf(contract: MarketSymbol<'future'> | undefined, pricePlaces?: number | null) {
  const places = contract?.pricePrecision ?? pricePlaces ?? undefined;
  return {
    /** A price of 0 is none. */
    price: (value: DecimalInput, none = NONE) =>
      toDecimalOrZero(value).isZero() ? none : formatDecimal(value, places),
    coins: (value: Figure) => (value ? formatDecimal(value, contract?.quantityPrecision) : NONE),
  };
}

/** The numbers of a limit or market order as its cards write them. */
export function orderTexts(
  order: FuturesOrder,
  contract: MarketSymbol<'future'> | undefined,
  t: Translate,
) {
  const write = writerOf(contract, order.pricePrecision);
  const multiplier = multiplierOf(order, contract);
  const filled = coinsIn(tryParseDecimal(order.dealVolume), multiplier);
  // Its value was turned into contracts by the price of then, which may have been another.
  const isWhole = order.status === OrderStatus.filled && filled?.gt(0);
  const targets = order.otoOrder;
  return {
    ...unitsOf(order, contract),
    price: order.type === OrderCode.market ? t('trade_orderMarket') : write.price(order.price),
    averagePrice: write.price(order.avgPrice),
    quantity: write.coins(
      isWhole ? filled : coinsOf(order, contract, tryParseDecimal(order.avgPrice)),
    ),
    filled: write.coins(filled),
    takeProfit: write.price(targets?.takerProfitTrigger, '-'),
    stopLoss: write.price(targets?.stopLossTrigger, '-'),
  };
}

function typeWord({ triggerType, tpslScope, isBatch }: FuturesTriggerOrder, t: Translate): string {
  const { stopLoss, takeProfit, trailing, planned, plannedToo } = TriggerKind;
  if (triggerType === stopLoss || triggerType === takeProfit) {
    const isProfit = triggerType === takeProfit;
    if (tpslScope === 'ORDER_FIXED_QTY') {
      return `${t('trade_orderTpslLabel')} · ${t(TARGET_WORDS[isProfit ? 'takeProfit' : 'stopLoss'])}`;
    }
    if (isProfit) return t(isBatch ? 'trade_tpslBatchTp' : 'trade_tpslPositionTp');
    return t(isBatch ? 'trade_tpslBatchSl' : 'trade_tpslPositionSl');
  }
  if (triggerType === planned || triggerType === plannedToo) return t('trade_orderTypeTrigger');
  return triggerType === trailing ? t('trade_tpslTrailTpsl') : NONE;
}

/** A long position takes its profit above a price and stops its loss below one; a short one the other way round. */
function signOf({ open, side, triggerType }: FuturesTriggerOrder): string {
  if (!side) return '';
  const isLong = (open === 'OPEN') === (side === 'BUY');
  return isLong === (triggerType === TriggerKind.takeProfit) ? '≥' : '≤';
}

/** The price that a planned order waits for, with the way that the market has to go, where that is known. */
export const triggerText = (
  price: string,
  way: Way | null,
  t: (key: string, variables: Record<string, string>) => string,
) => (way ? t('trade_whenPriceReaches', { way, price }) : price);

/** The market has reached it, or left it behind: the order would leave at once, or wait for the opposite. */
export const triggerPassedText = (contract: MarketSymbol<'future'>, triggerPrice: string) =>
  l10nTranslate('trade_triggerPassed', {
    price: writerOf(contract).price(triggerPrice),
  });

/** The numbers of a planned order or a target as its cards write them. */
export function triggerOrderTexts(
  order: FuturesTriggerOrder,
  contract: MarketSymbol<'future'> | undefined,
  t: Translate,
) {
  const write = writerOf(contract);
  const { triggerType, isBatch } = order;
  const units = unitsOf(order, contract);
  const triggerPrice = write.price(order.triggerPrice);
  const isTrailing = triggerType === TriggerKind.trailing;
  const coversAll = isTarget(order) && !isTrailing && !isBatch;
  const coins = coinsOf(order, contract, null, tryParseDecimal(order.triggerPrice));

  function trigger(): { label: string; value: string } {
    if (isTrailing) {
      const distance = order.trailCallbackRatio;
      if (order.trailCallbackType === 'distance') {
        return {
          label: `${t('trade_callbackPrice')} (${units.quote})`,
          value: write.price(distance),
        };
      }
      const percent = distance === null ? null : toDecimalOrZero(distance).times(100);
      return {
        label: t('trade_callbackRange'),
        value: percent ? `${formatDecimal(percent, 2)}%` : NONE,
      };
    }
    if (!isTarget(order)) return { label: t('trade_triggerPrice'), value: triggerPrice };
    const basis = t(order.tagPriceTrigger === 'mark' ? 'trade_markPrice' : 'trade_latestPrice');
    return {
      label: `${t('trade_tpSlTrigger')} (${units.quote})`,
      value: `${basis} ${signOf(order)} ${triggerPrice}`,
    };
  }

  return {
    ...units,
    type: typeWord(order, t),
    trigger: trigger(),
    triggerPrice,
    price: order.price === null ? NONE : write.price(order.price, t('trade_orderMarket')),
    /** Of one that has ended its type says whether it went to the market. */
    endedPrice: order.type === OrderCode.market ? t('trade_orderMarket') : write.price(order.price),
    quantity: coversAll ? t('trade_allPosition') : write.coins(coins),
  };
}
