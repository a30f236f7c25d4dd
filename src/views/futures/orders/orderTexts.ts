import {
  type FuturesOrder,
  type FuturesOrderBase,
  type FuturesTriggerOrder,
  isTarget,
  OrderStatus,
  OrderTypeCode,
  TriggerKind,
} from '@/data/futures/orders';
import type { MarketSymbol } from '@/data/markets';
import { type DecimalInput, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import {
  coinsOfMarketOrder,
  coinsToContracts,
  contractsToCoins,
  type NullableDecimal,
  type TriggerDirection,
} from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { NONE } from '../labels/contractFormatters';
import { TARGET_LABELS } from '../labels/positionLabels';

type Translate = (key: string) => string;

const multiplierOf = ({ multiplier }: FuturesOrderBase, contract: MarketSymbol | undefined) =>
  tryParseDecimal(contract?.multiplier ?? multiplier);

/** Coins in which quantities and prices are given. Some records lack them. */
const unitsOf = (order: FuturesOrderBase, contract: MarketSymbol | undefined) => ({
  base: contract?.base || order.base,
  quote: contract?.quote || order.quote,
});

/**
 * Returns the order's quantity in coins. For a market order that opens a position, the exchange
 * sends the value instead, which is converted to the nearest number of whole contracts.
 */
function coinsOf(
  order: FuturesOrderBase & { readonly type: number },
  contract: MarketSymbol | undefined,
  fillPrice: NullableDecimal,
  triggerPrice?: NullableDecimal,
): NullableDecimal {
  const volume = tryParseDecimal(order.volume);
  const multiplier = multiplierOf(order, contract);
  if (order.type === OrderTypeCode.market && order.open === 'OPEN') {
    const coins = coinsOfMarketOrder(volume, fillPrice, triggerPrice);
    const contracts = coinsToContracts(coins?.plus(multiplier?.div(2) ?? 0), multiplier);
    return contracts ? contractsToCoins(contracts, multiplier) : coins;
  }
  return volume && multiplier && volume.times(multiplier);
}

/** Returns functions that format prices and quantities of a contract. */
function createFormatters(
  contract: MarketSymbol<'future'> | undefined,
  priceDecimals?: number | null,
) {
  const decimals = contract?.pricePrecision ?? priceDecimals ?? undefined;
  return {
    /** A price of 0 means that there is none. */
    price: (value: DecimalInput, textWithoutPrice = NONE) =>
      toDecimalOrZero(value).isZero() ? textWithoutPrice : formatDecimal(value, decimals),
    coins: (value: NullableDecimal) =>
      value ? formatDecimal(value, contract?.quantityPrecision) : NONE,
  };
}

/** Returns the formatted figures of a limit or market order, for its cards. */
export function orderTexts(
  order: FuturesOrder,
  contract: MarketSymbol<'future'> | undefined,
  t: Translate,
) {
  const format = createFormatters(contract, order.pricePrecision);
  const multiplier = multiplierOf(order, contract);
  const filled = contractsToCoins(tryParseDecimal(order.dealVolume), multiplier);
  // The exchange converted the value to contracts at the price of that moment, which may differ
  // from the average price. Once the order is filled, the filled quantity is exact.
  const isFilled = order.status === OrderStatus.filled && filled?.gt(0);
  const targets = order.otoOrder;
  return {
    ...unitsOf(order, contract),
    price: order.type === OrderTypeCode.market ? t('trade_orderMarket') : format.price(order.price),
    averagePrice: format.price(order.avgPrice),
    quantity: format.coins(
      isFilled ? filled : coinsOf(order, contract, tryParseDecimal(order.avgPrice)),
    ),
    filled: format.coins(filled),
    takeProfit: format.price(targets?.takerProfitTrigger, '-'),
    stopLoss: format.price(targets?.stopLossTrigger, '-'),
  };
}

function typeText({ triggerType, tpslScope, isBatch }: FuturesTriggerOrder, t: Translate): string {
  const { stopLoss, takeProfit, trailing, plannedAbove, plannedBelow } = TriggerKind;
  if (triggerType === stopLoss || triggerType === takeProfit) {
    const isTakeProfit = triggerType === takeProfit;
    if (tpslScope === 'ORDER_FIXED_QTY') {
      return `${t('trade_orderTpslLabel')} · ${t(TARGET_LABELS[isTakeProfit ? 'takeProfit' : 'stopLoss'])}`;
    }
    if (isTakeProfit) return t(isBatch ? 'trade_tpslBatchTp' : 'trade_tpslPositionTp');
    return t(isBatch ? 'trade_tpslBatchSl' : 'trade_tpslPositionSl');
  }
  if (triggerType === plannedAbove || triggerType === plannedBelow)
    return t('trade_orderTypeTrigger');
  return triggerType === trailing ? t('trade_tpslTrailTpsl') : NONE;
}

/**
 * Returns "≥" if a target is triggered at or above its trigger price, "≤" if at or below it, or ""
 * if that isn't known. A long position takes profit above the current price and stops the loss
 * below it; a short one the other way round.
 */
function comparisonSignOf({ open, side, triggerType }: FuturesTriggerOrder): string {
  if (!side) return '';
  const isLong = (open === 'OPEN') === (side === 'BUY');
  return isLong === (triggerType === TriggerKind.takeProfit) ? '≥' : '≤';
}

/**
 * Formats the trigger price of a planned order, with the direction in which the market price must
 * move, if that is known.
 */
export const triggerText = (
  price: string,
  direction: TriggerDirection | null,
  t: (key: string, variables: Record<string, string>) => string,
) => (direction ? t('trade_whenPriceReaches', { way: direction, price }) : price);

/**
 * Returns the message for a trigger price that the market has reached or passed: the order would be
 * placed immediately, or wait for the price to come back.
 */
export const triggerPassedText = (contract: MarketSymbol<'future'>, triggerPrice: string) =>
  l10nTranslate('trade_triggerPassed', {
    price: createFormatters(contract).price(triggerPrice),
  });

/** Returns the formatted figures of a planned order or target, for its cards. */
export function triggerOrderTexts(
  order: FuturesTriggerOrder,
  contract: MarketSymbol<'future'> | undefined,
  t: Translate,
) {
  const format = createFormatters(contract);
  const { triggerType, isBatch } = order;
  const units = unitsOf(order, contract);
  const triggerPrice = format.price(order.triggerPrice);
  const isTrailing = triggerType === TriggerKind.trailing;
  const coversAll = isTarget(order) && !isTrailing && !isBatch;
  const coins = coinsOf(order, contract, null, tryParseDecimal(order.triggerPrice));

  function triggerFigure(): { label: string; value: string } {
    if (isTrailing) {
      const distance = order.trailCallbackRatio;
      if (order.trailCallbackType === 'distance') {
        return {
          label: `${t('trade_callbackPrice')} (${units.quote})`,
          value: format.price(distance),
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
      value: `${basis} ${comparisonSignOf(order)} ${triggerPrice}`,
    };
  }

  return {
    ...units,
    type: typeText(order, t),
    trigger: triggerFigure(),
    triggerPrice,
    price: order.price === null ? NONE : format.price(order.price, t('trade_orderMarket')),
    /** Once the order has ended, its type tells whether it became a market order. */
    endedPrice:
      order.type === OrderTypeCode.market ? t('trade_orderMarket') : format.price(order.price),
    quantity: coversAll ? t('trade_allPosition') : format.coins(coins),
  };
}
