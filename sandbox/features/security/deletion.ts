import { Decimal } from '@/lib/decimal';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { accountTotals } from '../assets/accounts/accountAnswers';
import { copiesOf } from '../copying/copies/Copy';
import { ownLeader } from '../copying/leaders/Leader';
import { comingIn } from '../deposits/incoming';
import { deskOf } from '../futures/Desk';
import { spotOrdersOf } from '../spot/SpotOrders';
import { worthInDollars } from '../withdrawals/departures';
import { ownEmail, ownMobile, takeCodes } from './proofs';

const MOST_BTC = new Decimal('0.001');

/** All accounts together, with what is frozen for withdrawals and what is still coming in. */
function totalInBtc({ exchange, account }: SignedInCall): Decimal {
  const held = new Decimal(String(accountTotals(exchange, account).totalbalance));
  const oneBitcoin = worthInDollars(exchange, 'BTC', new Decimal(1));
  return comingIn(exchange, account).reduce(
    (sum, { coin, amount }) =>
      sum.plus(worthInDollars(exchange, coin, amount).div(oneBitcoin).toDecimalPlaces(8)),
    held,
  );
}

/** 1 for each condition that holds. Nobody trades with other users or on margin here. */
export function checkDeletion(call: SignedInCall) {
  const { exchange, account } = call;
  const desk = deskOf(exchange, account);
  const hasSpotOrders = spotOrdersOf(exchange)
    .ordersOf(account.uid)
    .some(({ isOpen }) => isOpen);
  const usesFutures =
    desk.openOrders().length + desk.waitingTriggers().length + desk.positions.length > 0;
  const copiesOrLeads =
    copiesOf(exchange, account).some(({ isRunning }) => isRunning) ||
    ownLeader(exchange, account)?.isActive === true;
  return {
    verifyGeneralOrder: Number(!hasSpotOrders),
    verifyOutboundTransaction: 1,
    verifyContract: Number(!usesFutures && !copiesOrLeads),
    checkCancellationStatus: 1,
    verifyAssets: Number(totalInBtc(call).lt(MOST_BTC)),
    verifyLeverOrder: 1,
  };
}

export function deleteAccount(call: SignedInCall) {
  const { exchange, account } = call;
  // Asked again: much can have happened since the user saw the conditions.
  if (Object.values(checkDeletion(call)).includes(0)) throw refusals.notDeletable();
  const codes = [
    { to: ownMobile(call), purpose: '301', field: 'smsAuthCode' },
    { to: ownEmail(call), purpose: '30', field: 'emailAuthCode' },
  ];
  takeCodes(call, codes, 'googleCode');
  exchange.accounts.delete(account);
  return null;
}
