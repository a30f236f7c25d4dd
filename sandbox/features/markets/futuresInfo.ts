import type { Exchange } from '../../Exchange';
import { FUNDING_HOURS, nextSettlement } from '../../markets/funding';
import { type Instrument, isNew } from '../../markets/Instrument';

/** Response of `/futures/api/common/public_info_v2`. */
export const futuresInfo = (exchange: Exchange, wsUrl: string) => ({
  wsUrl,
  marginCoinList: [...new Set(exchange.markets.all('futures').map(({ quote }) => quote))],
  contractList: exchange.markets
    .all('futures')
    .map((contract) => contractRecord(contract, exchange.now())),
  sysTime: exchange.now(),
});

export const contractId = (contract: Instrument) => contract.rank + 1;

export const maxLeverageOf = (contract: Instrument) =>
  contract.rank < 5 ? 125 : contract.rank < 15 ? 75 : 50;

function contractRecord(contract: Instrument, now: number) {
  const { coin, quote, rank } = contract;
  const pair = `${coin.name}-${quote}`;
  return {
    id: contractId(contract),
    contractName: `E-${pair}`,
    contractOtherName: contract.symbol,
    symbol: pair,
    subSymbol: `e_${contract.symbol.toLowerCase()}`,
    contractType: 'E',
    coType: 'E',
    contractShowType: quote,
    deliveryKind: '0',
    contractSide: 1,
    classification: 1,
    multiplier: contract.unit,
    multiplierCoin: coin.name,
    marginCoin: quote,
    originalCoin: quote,
    marginRate: 1,
    base: coin.name,
    quote,
    brokerId: 1000,
    sort: rank + 1,
    minLever: 1,
    maxLever: maxLeverageOf(contract),
    capitalStartTime: 0,
    capitalFrequency: FUNDING_HOURS,
    settlementFrequency: FUNDING_HOURS,
    nextCapitalSettTime: nextSettlement(now),
    coinResultVo: {
      ...contractLimits(contract),
      openTime: new Date(contract.openTime).toISOString(),
      newTag: isNew(contract, now) ? 1 : 0,
      pinnedTag: 0,
    },
  };
}

/** Returns the precision of prices, and the minimum and maximum size of an order. */
export function contractLimits(contract: Instrument) {
  const maxVolume = Math.round(5_000_000 / (contract.coin.price * contract.unit));
  return {
    symbolPricePrecision: contract.priceDecimals,
    depthList: contract.depthSteps,
    minOrderVolume: '1',
    minOrderMoney: '5',
    maxMarketVolume: String(maxVolume),
    maxMarketMoney: '5000000',
    maxLimitVolume: String(maxVolume * 2),
    maxLimitMoney: '10000000',
    priceRange: 0.05,
    marginCoinPrecision: 4,
    fundsInStatus: 1,
    fundsOutStatus: 1,
  };
}
