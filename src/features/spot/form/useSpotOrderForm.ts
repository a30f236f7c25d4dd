import { useEffect, useEffectEvent } from 'react';
import { useStore } from 'zustand';
import { useCoinBalance } from '@/data/assets/accounts';
import { baseCoinOf, quoteCoinOf, tradedCoin, useFullTicker, useSymbol } from '@/data/markets';
import { useSpotFeeRate } from '@/data/membership';
import { useSpotSymbol } from '@/data/spot';
import { balancePercentOf, estimateFee, maxTradable } from './orderCalculations';
import {
  canEnterPendingShare,
  clearVolume,
  enterAmount,
  enterBalancePercent,
  enterPrice,
  enterQuantity,
  type OrderMarketData,
  precisionsOf,
  type SpotFormKind,
} from './SpotOrderForm';
import { spotOrderForms, updateSpotForm, useSpotOrderUnit } from './spotOrderForms';

/**
 * Returns the numbers and event handlers of an order form. Numbers are plain decimal strings, as
 * `AmountField` expects and returns them.
 */
export function useSpotOrderForm(kind: SpotFormKind) {
  const form = useStore(spotOrderForms, (forms) => forms[kind]);
  const symbol = useSpotSymbol();
  const pair = useSymbol('spot', symbol);
  const base = pair?.base ?? baseCoinOf('spot', symbol);
  const quote = pair?.quote ?? quoteCoinOf('spot', symbol);
  const sideCoin = form.isBuy ? quote : pair ? tradedCoin(pair) : base;
  const balance = useCoinBalance(sideCoin);
  const market: OrderMarketData = {
    ...precisionsOf(pair),
    lastPrice: useFullTicker('spot', symbol, (ticker) => ticker?.close) ?? '',
    available: balance?.normalBalance ?? null,
    unit: useSpotOrderUnit(form.isBuy),
  };
  const isPriceLive = useFullTicker('spot', symbol, (ticker) => ticker?.isLive ?? false);
  const feeRate = useSpotFeeRate();

  const canEnterShare = canEnterPendingShare(form, market);
  const enterShare = useEffectEvent(() =>
    updateSpotForm(kind, (current) =>
      current.share && canEnterPendingShare(current, market)
        ? enterBalancePercent(current, current.share.percent, market)
        : current,
    ),
  );
  useEffect(() => {
    if (canEnterShare) enterShare();
  }, [canEnterShare]);

  return {
    ...form,
    ...market,
    kind,
    symbol,
    base,
    quote,
    /** Undefined if the exchange sends none for the pair. */
    pricePrecision: pair ? pair.pricePrecision : market.amountPrecision,
    isPriceLive,
    /**
     * Coin that the order spends. This is the coin's real name, while `base` can be a new name that
     * is only displayed.
     */
    sideCoin,
    /** The user's balance of `sideCoin`. Undefined if unknown. */
    balance,
    balancePercent: balancePercentOf(form, market),
    /** Null if unknown. */
    fee: estimateFee(form, market, feeRate),
    feeCoin: form.isBuy ? base : quote,
    maxTradable: maxTradable(form, market),
    typePrice: (text: string) =>
      updateSpotForm(kind, (current) => enterPrice(current, text, market)),
    typeQuantity: (text: string) =>
      updateSpotForm(kind, (current) => enterQuantity(current, text, market)),
    typeAmount: (text: string) =>
      updateSpotForm(kind, (current) => enterAmount(current, text, market)),
    setBalancePercent: (percent: number) =>
      updateSpotForm(kind, (current) => enterBalancePercent(current, percent, market)),
    setIsBuy: (isBuy: boolean) =>
      updateSpotForm(kind, (current) => ({ ...clearVolume(current), isBuy })),
    setIsLimit: (isLimit: boolean) =>
      updateSpotForm(kind, (current) => ({ ...clearVolume(current), isLimit })),
  };
}

export type SpotOrderFormView = ReturnType<typeof useSpotOrderForm>;
