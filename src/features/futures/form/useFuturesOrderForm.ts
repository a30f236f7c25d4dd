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
  useOrderStrategy,
  useOrderUnit,
} from '@/data/futures/account';
import { availableFor, useOpenFuturesOrders, usesBonus } from '@/data/futures/orders';
import { bestPrices, knownSymbols, useFullTicker, useOrderBook } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { type Figure, marginKept, positionValue, type Side, sumOf } from '@/lib/futures';
import { useChoice } from '@/platform/storage';
import { useShareBase, useWayToTrigger } from '@/views/futures';
import { asOpening, canClose, type FuturesOrderForm, isAtBestPrice } from './FuturesOrderForm';
import { editForm, formStore } from './formStore';
import { type HeldSide, type OrderSetting, planOrder } from './orderPlan';
import { useOrderFunds } from './useOrderFunds';

const coins = (contracts: string | null, contract: Contract): Figure =>
  tryParseDecimal(contracts)?.times(contract.multiplier) ?? null;

function heldOn(
  side: Side,
  contract: Contract,
  positions: readonly FuturesPosition[] | undefined,
): HeldSide {
  const own = positions?.filter((one) => one.symbol === contract.symbol && sideOf(one) === side);
  if (!own) return { quantity: null, closable: null };
  const merged = own.filter(({ mergeSplitMode }) => mergeSplitMode === 'merged');
  return {
    quantity: sumOf(own, (position) => coins(position.positionVolume, contract)),
    closable: sumOf(merged, (position) => coins(position.canCloseVolume, contract)),
    isApart: merged.length < own.length,
  };
}

/** Each at the mark price that came with it: the other contracts aren't followed here. */
function marginKeptIn(coin: string, positions: readonly FuturesPosition[] | undefined): Figure {
  if (!positions) return null;
  const holdings = positions
    .filter(({ marginCoin }) => marginCoin === coin)
    .map((position) => {
      const holding = holdingOf(position, knownSymbols('future').get(position.symbol));
      return { ...holding, value: positionValue(holding, tryParseDecimal(position.indexPrice)) };
    });
  return marginKept(holdings);
}

/** What the figures of an order in this contract depend on; null until its settings are known. */
function useOrderSetting(
  contract: Contract,
  isAtBest: boolean,
  { funds, bonus, isBonusBarred }: ReturnType<typeof useOrderFunds>,
): OrderSetting | null {
  const { symbol, quote, pricePrecision } = contract;
  const config = useFuturesConfig(contract).data;
  const unit = useOrderUnit();
  const strategy = useOrderStrategy();
  const feeRates = useFeeRates() ?? null;
  const ladder = useContractLadder(contract);
  const positions = useFuturesPositions();
  const orders = useOpenFuturesOrders();
  const money = useFuturesMoney(quote);
  const last = useFullTicker('future', symbol, (ticker) => ticker?.close);
  const mark = useFullTicker('future', symbol, (ticker) => ticker?.signPrice);
  // Merged to a coarser step a book has no best price.
  const step = isAtBest ? (contract.depthSteps[0] ?? '') : '';
  const book = useOrderBook('future', symbol, step);
  const best = book?.isLive ? bestPrices(book.sent, step, pricePrecision) : {};
  const isBonusUsed = useChoice(usesBonus);
  if (!config) return null;
  const resting = orders?.filter((one) => one.symbol === symbol && one.open === 'OPEN');
  return {
    contract,
    config,
    unit,
    strategy,
    prices: {
      last: tryParseDecimal(last),
      bestAsk: tryParseDecimal(best.ask),
      bestBid: tryParseDecimal(best.bid),
    },
    markPrice: tryParseDecimal(mark),
    available: availableFor(funds, isBonusBarred || !isBonusUsed, money),
    funds: isBonusUsed ? funds : null,
    isBonusWelcome: isBonusUsed && bonus === 'known',
    balance: money('accountNormal'),
    marginKept: marginKeptIn(quote, positions),
    held: {
      long: heldOn('long', contract, positions),
      short: heldOn('short', contract, positions),
    },
    resting: resting
      ? sumOf(resting, ({ volume, dealVolume }) => {
          const rest = tryParseDecimal(volume)?.minus(tryParseDecimal(dealVolume) ?? 0);
          return rest?.times(contract.multiplier) ?? null;
        })
      : null,
    feeRates,
    tiers: ladder ? tiersOf(ladder) : [],
  };
}

/** What an order comes to, by the prices and settings of this moment. */
export function useOrderPlans(contract: Contract, form: FuturesOrderForm) {
  const money = useOrderFunds(contract);
  const isMarketLive = useFullTicker(
    'future',
    contract.symbol,
    (ticker) => ticker?.isLive ?? false,
  );
  const setting = useOrderSetting(contract, isAtBestPrice(form), money);
  const plans = setting && {
    buy: planOrder(form, true, setting),
    sell: planOrder(form, false, setting),
  };
  /** Of a planned order; in the form since its price was typed, in a sheet since that was opened. */
  const trigger = useWayToTrigger(contract.symbol, form.triggerPrice);
  return { contract, form, setting, plans, ...money, isMarketLive, trigger };
}

export type PlannedForm = ReturnType<typeof useOrderPlans>;

/**
 * The same for a sheet that shows the order of one button. A share is taken of what there was when the sheet
 * opened, or when another payer was chosen in it; only all of a position stays all of it.
 */
export function useOpenedOrder(
  contract: Contract,
  form: FuturesOrderForm,
  buys: boolean,
): PlannedForm {
  const live = useOrderPlans(contract, form);
  const { setting, plans } = live;
  const side = buys ? 'buy' : 'sell';
  const base = useShareBase(plans?.[side].most ?? null, Boolean(setting?.funds));
  const isAll = form.action === 'close' && form.ratio === 100;
  if (!setting || !plans || isAll) return live;
  return { ...live, plans: { ...plans, [side]: planOrder(form, buys, setting, base) } };
}

/** The order form with everything that it shows. Without settings there are no plans: nothing can be ordered. */
export function useFuturesOrderForm(contract: Contract) {
  const entered = useStore(formStore);
  const unit = useOrderUnit();
  const config = useFuturesConfig(contract).data;
  const mayClose = !config || canClose(config);
  const form = mayClose || entered.action === 'open' ? entered : asOpening(entered);
  const isCorrected = form !== entered;
  useEffect(() => {
    if (isCorrected) editForm(asOpening);
  }, [isCorrected]);
  return { ...useOrderPlans(contract, form), unit, isOneWay: config?.positionModel === 'oneWay' };
}

export type FuturesOrderFormView = ReturnType<typeof useFuturesOrderForm>;
