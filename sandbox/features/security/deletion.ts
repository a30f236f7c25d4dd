import { Decimal } from '@/lib/decimal';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { accountTotals } from '../assets/accounts/accountResponses';
import { copiesOf } from '../copying/copies/Copy';
import { leaderByAccount } from '../copying/leaders/Leader';
import { pendingDeposits } from '../deposits/Deposit';
import { futuresAccountOf } from '../futures/FuturesAccount';
import { spotOrdersOf } from '../spot/SpotOrders';
import { worthInDollars } from '../withdrawals/outgoingPayments';
import { checkAndUseCodes, ownEmail, ownMobile } from './requiredCodes';

const MAX_BTC = new Decimal('0.001');

/**
 * Returns the value of all the user's wallets in BTC, including funds that are frozen for
 * withdrawals, and pending deposits.
 */
function totalInBtc({ exchange, account }: SignedInCall): Decimal {
  const balance = new Decimal(String(accountTotals(exchange, account).totalbalance));
  const bitcoinPrice = worthInDollars(exchange, 'BTC', new Decimal(1));
  return pendingDeposits(exchange, account).reduce(
    (sum, { coin, amount }) =>
      sum.plus(worthInDollars(exchange, coin, amount).div(bitcoinPrice).toDecimalPlaces(8)),
    balance,
  );
}

/**
 * Returns 1 for each condition that is met. The sandbox has neither trading between users nor
 * margin trading, so their conditions are always met.
 */
export function checkDeletion(call: SignedInCall) {
  const { exchange, account } = call;
  const futuresAccount = futuresAccountOf(exchange, account);
  const hasSpotOrders = spotOrdersOf(exchange)
    .ordersOf(account.uid)
    .some(({ isOpen }) => isOpen);
  const usesFutures =
    futuresAccount.openOrders().length +
      futuresAccount.waitingTriggers().length +
      futuresAccount.positions.length >
    0;
  const copiesOrLeads =
    copiesOf(exchange, account).some(({ isRunning }) => isRunning) ||
    leaderByAccount(exchange, account)?.isActive === true;
  return {
    verifyGeneralOrder: Number(!hasSpotOrders),
    verifyOutboundTransaction: 1,
    verifyContract: Number(!usesFutures && !copiesOrLeads),
    checkCancellationStatus: 1,
    verifyAssets: Number(totalInBtc(call).lt(MAX_BTC)),
    verifyLeverOrder: 1,
  };
}

export function deleteAccount(call: SignedInCall) {
  const { exchange, account } = call;
  // Check again: the account may have changed since the user saw the conditions.
  if (Object.values(checkDeletion(call)).includes(0)) throw refusals.notDeletable();
  const codes = [
    { to: ownMobile(call), purpose: '301', field: 'smsAuthCode' },
    { to: ownEmail(call), purpose: '30', field: 'emailAuthCode' },
  ];
  checkAndUseCodes(call, codes, 'googleCode');
  exchange.accounts.delete(account);
  return null;
}
