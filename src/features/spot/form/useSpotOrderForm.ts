import { useEffect, useEffectEvent } from 'react';
import { useStore } from 'zustand';
import { useCoinBalance } from '@/data/assets/accounts';
import { baseCoinOf, quoteCoinOf, tradedCoin, useFullTicker, useSymbol } from '@/data/markets';
import { useSpotFeeRate } from '@/data/membership';
import { useSpotSymbol } from '@/data/spot';
import { estimatedFee, mostTradable, ratioOf } from './figures';
import {
  clearVolume,
  isShareDue,
  moveRatio,
  type OrderMarket,
  precisionsOf,
  type SpotFormKind,
  typeAmount,
  typePrice,
  typeQuantity,
} from './SpotOrderForm';
import { editForm, spotOrderForms, useSpotOrderUnit } from './spotOrderForms';

/**
 * One of the order forms with everything that it shows and does. Texts are plain decimals, as
 * `AmountField` takes and reports them.
 */
export function useSpotOrderForm(kind: SpotFormKind) {
  const form = useStore(spotOrderForms, (forms) => forms[kind]);
  const symbol = useSpotSymbol();
  const pair = useSymbol('spot', symbol);
  const base = pair?.base ?? baseCoinOf('spot', symbol);
  const quote = pair?.quote ?? quoteCoinOf('spot', symbol);
  const sideCoin = form.isBuy ? quote : pair ? tradedCoin(pair) : base;
  const balance = useCoinBalance(sideCoin);
  const market: OrderMarket = {
    ...precisionsOf(pair),
    lastPrice: useFullTicker('spot', symbol, (ticker) => ticker?.close) ?? '',
    available: balance?.normalBalance ?? null,
    unit: useSpotOrderUnit(form.isBuy),
  };
  const isPriceLive = useFullTicker('spot', symbol, (ticker) => ticker?.isLive ?? false);
  const feeRate = useSpotFeeRate();

  const isDue = isShareDue(form, market);
  const takeShare = useEffectEvent(() =>
    editForm(kind, (now) =>
      now.share && isShareDue(now, market) ? moveRatio(now, now.share.ratio, market) : now,
    ),
  );
  useEffect(() => {
    if (isDue) takeShare();
  }, [isDue]);

  return {
    ...form,
    ...market,
    kind,
    symbol,
    base,
    quote,
    /** Undefined where the pair comes without: any may be typed. */
    pricePrecision: pair ? pair.pricePrecision : market.amountPrecision,
    isPriceLive,
    /** The coin that the order spends, by its own name, and what the user has of it, if that is known. */
    sideCoin,
    balance,
    ratio: ratioOf(form, market),
    /** Null shows as "--". */
    fee: estimatedFee(form, market, feeRate),
    feeCoin: form.isBuy ? base : quote,
    mostTradable: mostTradable(form, market),
    typePrice: (text: string) => editForm(kind, (now) => typePrice(now, text, market)),
    typeQuantity: (text: string) => editForm(kind, (now) => typeQuantity(now, text, market)),
    typeAmount: (text: string) => editForm(kind, (now) => typeAmount(now, text, market)),
    moveRatio: (ratio: number) => editForm(kind, (now) => moveRatio(now, ratio, market)),
    chooseSide: (isBuy: boolean) => editForm(kind, (now) => ({ ...clearVolume(now), isBuy })),
    chooseType: (isLimit: boolean) => editForm(kind, (now) => ({ ...clearVolume(now), isLimit })),
  };
}

export type SpotOrderFormView = ReturnType<typeof useSpotOrderForm>;
