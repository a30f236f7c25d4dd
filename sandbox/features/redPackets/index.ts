import { decimalField, textField } from '../../http/readBody';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { amountDecimals } from '../../markets/coins';
import { checkedCoinName } from '../assets/accounts';
import type { SandboxFeature } from '../Feature';
import { worthInDollars } from '../withdrawals/outgoingPayments';
import { claimPacket, previewPacket } from './claims';
import { availableSpotBalance, createPacket } from './createPacket';
import { refundExpired } from './RedPacket';
import { packetRecords } from './records';
import { packetScenarios } from './scenarios';

const availableCoins = ({ exchange, account }: SignedInCall) =>
  exchange.markets.coins().flatMap((coin) => {
    const balance = availableSpotBalance(exchange, account, coin.name);
    if (!balance.gt(0)) return [];
    const precision = amountDecimals(coin);
    return [{ coinSymbol: coin.name, balance: balance.toString(), precision, icon: '' }];
  });

function estimate({ exchange, body }: SignedInCall) {
  const coin = checkedCoinName(exchange, textField(body, 'coinSymbol'));
  const amount = decimalField(body, 'amount');
  const estimatedUsdtValue = worthInDollars(exchange, coin, amount).toString();
  return { coinSymbol: coin, amount: amount.toString(), estimatedUsdtValue };
}

const redPacketRoute = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('POST', `/spot/api/red_packet/${path}`, handle);

/** Red packets: money for anyone who knows the passphrase. */
export const redPackets: SandboxFeature = {
  routes: [
    redPacketRoute('available/coins', availableCoins),
    redPacketRoute('estimate', estimate),
    redPacketRoute('create', createPacket),
    redPacketRoute('preview', previewPacket),
    redPacketRoute('claim', claimPacket),
    redPacketRoute('records', packetRecords),
  ],
  scenarios: packetScenarios,
  everySecond: refundExpired,
};
