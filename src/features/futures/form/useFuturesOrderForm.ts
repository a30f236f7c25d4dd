import { useEffect } from 'react';
import { useStore } from 'zustand';
import {
  type Contract,
  type FuturesPosition,
  holdingOf,
  sideOf,
  tiersOf,
  useContractLadder,
  useFeeRates,
  useFuturesConfig,
  useFuturesMoney,
  useFuturesPositions,
  useOrderUnit,
  useTimeInForce,
} from '@/data/futures/account';
import { availableToOpen, useOpenFuturesOrders, usesBonus } from '@/data/futures/orders';
import { bestPrices, loadedSymbols, useFullTicker, useOrderBook } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import {
  type NullableDecimal,
  positionValue,
  reservedMargin,
  type Side,
  sumOf,
} from '@/lib/futures';
import { useStoredSetting } from '@/platform/storage';
import { usePercentageBase, useTypedTriggerDirection } from '@/views/futures';
import { canClose, type FuturesOrderForm, isAtBestPrice, toOpeningForm } from './FuturesOrderForm';
import { editForm, formStore } from './formStore';
import { calculateOrder, type OrderConditions, type SidePositions } from './orderPlan';
import { useOrderBonus } from './useOrderBonus';

const toCoins = (contracts: string | null, contract: Contract): NullableDecimal =>
  tryParseDecimal(contracts)?.times(contract.multiplier) ?? null;

function positionsOn(
  side: Side,
  contract: Contract,
  positions: readonly FuturesPosition[] | undefined,
): SidePositions {
  const sidePositions = positions?.filter(
    (position) => position.symbol === contract.symbol && sideOf(position) === side,
  );
  if (!sidePositions) return { quantity: null, closable: null };
  const merged = sidePositions.filter(({ mergeSplitMode }) => mergeSplitMode === 'merged');
  return {
    quantity: sumOf(sidePositions, (position) => toCoins(position.positionVolume, contract)),
    closable: sumOf(merged, (position) => toCoins(position.canCloseVolume, contract)),
    hasSeparatePositions: merged.length < sidePositions.length,
  };
}

/**
 * Uses the mark price that was sent with each position, as only the traded contract has live prices
 * here.
 */
function calculateReservedMargin(
  coin: string,
  positions: readonly FuturesPosition[] | undefined,
): NullableDecimal {
  if (!positions) return null;
  const holdings = positions
    .filter(({ marginCoin }) => marginCoin === coin)
    .map((position) => {
      const holding = holdingOf(position, loadedSymbols('future').get(position.symbol));
      return { ...holding, value: positionValue(holding, tryParseDecimal(position.indexPrice)) };
    });
  return reservedMargin(holdings);
}

/** Returns null until the settings of the contract are loaded. */
function useOrderConditions(
  contract: Contract,
  needsBestPrice: boolean,
  { funds, bonusStatus, isBonusForOtherContracts }: ReturnType<typeof useOrderBonus>,
): OrderConditions | null {
  const { symbol, quote, pricePrecision } = contract;
  const config = useFuturesConfig(contract).data;
  const unit = useOrderUnit();
  const timeInForce = useTimeInForce();
  const feeRates = useFeeRates() ?? null;
  const ladder = useContractLadder(contract);
  const positions = useFuturesPositions();
  const orders = useOpenFuturesOrders();
  const amountOf = useFuturesMoney(quote);
  const last = useFullTicker('future', symbol, (ticker) => ticker?.close);
  const mark = useFullTicker('future', symbol, (ticker) => ticker?.signPrice);
  // Order books that are merged to coarser steps have no exact best price.
  const step = needsBestPrice ? (contract.depthSteps[0] ?? '') : '';
  const book = useOrderBook('future', symbol, step);
  const best = book?.isLive ? bestPrices(book.unmerged, step, pricePrecision) : {};
  const isBonusUsed = useStoredSetting(usesBonus);
  if (!config) return null;
  const openingOrders = orders?.filter((order) => order.symbol === symbol && order.open === 'OPEN');
  return {
    contract,
    config,
    unit,
    timeInForce,
    prices: {
      last: tryParseDecimal(last),
      bestAsk: tryParseDecimal(best.ask),
      bestBid: tryParseDecimal(best.bid),
    },
    markPrice: tryParseDecimal(mark),
    available: availableToOpen({
      funds,
      isBonusExcluded: isBonusForOtherContracts || !isBonusUsed,
      money: amountOf,
    }),
    funds: isBonusUsed ? funds : null,
    isBonusAllowed: isBonusUsed && bonusStatus === 'loaded',
    balance: amountOf('accountNormal'),
    reservedMargin: calculateReservedMargin(quote, positions),
    positions: {
      long: positionsOn('long', contract, positions),
      short: positionsOn('short', contract, positions),
    },
    openingOrders: openingOrders
      ? sumOf(openingOrders, ({ volume, dealVolume }) => {
          const remaining = tryParseDecimal(volume)?.minus(tryParseDecimal(dealVolume) ?? 0);
          return remaining?.times(contract.multiplier) ?? null;
        })
      : null,
    feeRates,
    tiers: ladder ? tiersOf(ladder) : [],
  };
}

/** Calculates the orders of both buttons, with current prices and settings. */
export function useOrderPlans(contract: Contract, form: FuturesOrderForm) {
  const orderBonus = useOrderBonus(contract);
  const isMarketLive = useFullTicker(
    'future',
    contract.symbol,
    (ticker) => ticker?.isLive ?? false,
  );
  const conditions = useOrderConditions(contract, isAtBestPrice(form), orderBonus);
  const plans = conditions && {
    buy: calculateOrder(form, true, conditions),
    sell: calculateOrder(form, false, conditions),
  };
  /**
   * Only for trigger orders. Remembers in which direction the price had to move when the user typed
   * the trigger price, or opened the sheet.
   */
  const trigger = useTypedTriggerDirection(contract.symbol, form.triggerPrice);
  return { contract, form, conditions, plans, ...orderBonus, isMarketLive, trigger };
}

export type PlannedForm = ReturnType<typeof useOrderPlans>;

/**
 * Same as `useOrderPlans`, for a sheet that shows the order of one button. A percentage refers to
 * the maximum when the sheet opened, or when the user last switched the bonus on or off. Closing
 * 100 % always closes the entire position.
 */
export function useSheetOrderPlans(
  contract: Contract,
  form: FuturesOrderForm,
  buys: boolean,
): PlannedForm {
  const live = useOrderPlans(contract, form);
  const { conditions, plans } = live;
  const side = buys ? 'buy' : 'sell';
  const percentageBase = usePercentageBase(
    plans?.[side].maxQuantity ?? null,
    Boolean(conditions?.funds),
  );
  const closesAll = form.action === 'close' && form.ratio === 100;
  if (!conditions || !plans || closesAll) return live;
  return {
    ...live,
    plans: { ...plans, [side]: calculateOrder(form, buys, conditions, percentageBase) },
  };
}

/**
 * Returns the order form with everything that it displays. `plans` is null until the settings are
 * loaded, and no order can be placed before.
 */
export function useFuturesOrderForm(contract: Contract) {
  const entered = useStore(formStore);
  const unit = useOrderUnit();
  const config = useFuturesConfig(contract).data;
  const mayClose = !config || canClose(config);
  const form = mayClose || entered.action === 'open' ? entered : toOpeningForm(entered);
  const isCorrected = form !== entered;
  useEffect(() => {
    if (isCorrected) editForm(toOpeningForm);
  }, [isCorrected]);
  return { ...useOrderPlans(contract, form), unit, isOneWay: config?.positionModel === 'oneWay' };
}

export type FuturesOrderFormView = ReturnType<typeof useFuturesOrderForm>;
