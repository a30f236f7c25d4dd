import type { Decimal } from '@/lib/decimal';
import { redeemedAmount } from '@/lib/earn';
import { roundTransferAmount } from '@/lib/transfers';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { averageCost, totalOf, type WalletCoin, type WalletKind } from '../../ledger/Ledger';
import { isMeantAsMaximum } from '../../markets/priceTolerance';
import { checkedCoinName, WALLET_NAMES } from '../assets/accounts';
import { checkTransferIn } from '../earn/subscribe';
import type { SandboxFeature } from '../Feature';
import { checkTrialFunds } from '../futures/bonus/activeBonus';
import { isMarginCoin } from '../futures/contracts';
import { futuresAccountOf } from '../futures/FuturesAccount';
import { isCrossExhausted } from '../futures/positions/risk';

/**
 * Refuses a futures account that isn't open, and coins that it doesn't support: they could never be
 * transferred back.
 */
function checkAccount({ exchange, account }: SignedInCall, wallet: WalletKind, coin: string) {
  if (wallet === 'futures' && !futuresAccountOf(exchange, account).isOpened)
    throw refusals.futuresNotOpened();
  if (wallet === 'futures' && !isMarginCoin(coin)) throw refusals.noMarginCoin();
}

/**
 * Returns how much can leave the futures account: `amount`, or all that is available if `amount` is
 * only slightly more. Throws if positions or orders need the funds. The error says whether the
 * transfer would cause a liquidation. Amounts above the whole balance are returned unchanged: the
 * ledger refuses them.
 */
function transferableAmount(
  { exchange, account }: SignedInCall,
  walletCoin: WalletCoin,
  amount: Decimal,
): Decimal {
  const { ledger } = exchange;
  const available = ledger.available(walletCoin);
  if (isMeantAsMaximum(amount, available)) return roundTransferAmount(available, 'futures');
  if (amount.lte(available) || amount.gt(totalOf(ledger.balanceOf(walletCoin)))) return amount;
  throw isCrossExhausted(futuresAccountOf(exchange, account), walletCoin.coin, amount)
    ? refusals.wouldLiquidate()
    : refusals.marginInUse();
}

/**
 * Transfers funds between two wallets: `{ "transferType": "contract_to_wallet", "coinSymbol":
 * "USDT", "amount": 25 }`
 */
function transfer(call: SignedInCall) {
  const { exchange, account, body } = call;
  const [from = '', to = ''] = textField(body, 'transferType').split('_to_');
  const source = WALLET_NAMES.get(from);
  const target = WALLET_NAMES.get(to);
  if (!source || !target || source === target) throw badParameter('transferType');
  const coin = checkedCoinName(exchange, textField(body, 'coinSymbol'));
  const requestedAmount = decimalField(body, 'amount');
  for (const wallet of [source, target]) checkAccount(call, wallet, coin);
  const walletCoin = { account, wallet: source, coin };
  const amount =
    source === 'futures'
      ? transferableAmount(call, walletCoin, requestedAmount)
      : source === 'earn'
        ? redeemedAmount(requestedAmount, exchange.ledger.available(walletCoin))
        : requestedAmount;
  if (target === 'earn') checkTransferIn(exchange, account, { coin, amount });
  const trialFunds = source === 'futures' ? checkTrialFunds(exchange, account) : null;

  const { ledger } = exchange;
  const sourceRecords = ledger
    .recordsOf(account)
    .filter((record) => record.wallet === source && record.coin === coin);
  const kind = [source, target].includes('earn') ? 'earn transfer' : 'transfer';
  const shared = { account, coin, kind, isExcludedFromProfit: true } as const;
  ledger.move(
    { ...shared, wallet: source, amount: amount.neg() },
    { ...shared, wallet: target, amount, cost: averageCost(sourceRecords) },
  );
  trialFunds?.end();
  return null;
}

/** Transfers between the wallets of one user. */
export const transfers: SandboxFeature = {
  routes: [forSignedIn('POST', '/spot/api/contract/co_transfer', transfer)],
};
