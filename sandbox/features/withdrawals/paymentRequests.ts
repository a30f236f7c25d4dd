/*
 * Turns a request to withdraw, or to pay another user, into an outgoing payment. The handlers find
 * the recipient and the current fee, then share three steps: `readAmount` compares the request
 * with fee and limits, `checkFunds` values amount plus fee in USDT, and `checkPaymentVerification`
 * uses that value to decide whether a verification can be left out. The order matters, because the
 * last step may use up a code. The address book is touched only after the payment exists, and only
 * for verified requests.
 */
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { fitsQuickLimits } from '@/lib/withdrawals';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import { amountDecimals, type Coin } from '../../markets/coins';
import {
  isSavedPayee,
  isTrustedPayee,
  readPayee,
  remarkField,
  savePayee,
} from '../addressBook/payees';
import {
  findSavedAddress,
  isTrustedNow,
  labelField,
  saveAddress,
} from '../addressBook/savedAddresses';
import { findCoin } from '../networks/findOpenNetworks';
import { networksOf } from '../networks/networks';
import { checkVerification } from '../security/verification';
import { checkAllowance, withdrawnWithoutVerification } from './allowance';
import { canBeSentToUsers, networkFee, paymentFee } from './fees';
import { checkWithdrawalsNotLocked } from './lock';
import { createOutgoingPayment, type OutgoingPayment, worthInDollars } from './outgoingPayments';
import { quickLimits } from './quickWithdrawal';
import { checkNetworkIsOpen, readTarget } from './target';

const BY_PASSKEY = 2;
const BY_CODES = 1;

/**
 * Purposes handed to `checkVerification` for each channel. The two kinds of payment use different
 * ones, so the handlers must not swap them.
 */
const WITHDRAWAL_CODE_PURPOSES = { email: '10', mobile: '10' };
const PAYMENT_CODE_PURPOSES = { email: '19', mobile: '34' };

/**
 * Returns whether the request contains a verification. Flags such as `trusted` are ignored: the
 * exchange's own records decide whether an address is trusted.
 */
const hasVerification = ({ body }: SignedInCall) =>
  body.validateType === BY_PASSKEY || body.validCodeType === BY_CODES;

/**
 * Limits for the amount that arrives. The fee comes on top and is not part of `min` or `max`.
 */
interface AmountRules {
  readonly coin: Coin;
  readonly fee: Decimal;
  readonly min: Decimal;
  readonly max: Decimal;
}

function readAmount({ body }: SignedInCall, { coin, fee, min, max }: AmountRules): Decimal {
  const amount = decimalField(body, 'amount');
  // More decimals than the coin supports are refused, not rounded, so the user doesn't send a sum
  // other than the one entered.
  if (amount.decimalPlaces() > amountDecimals(coin)) throw badParameter('amount');
  // `body.fee || 0` reads a missing or empty fee as 0, which matches only a fee of 0. Values are
  // compared as decimals, so "1.0" equals a fee of 1. Text that isn't a number is refused too.
  if (!tryParseDecimal(String(body.fee || 0))?.eq(fee)) throw refusals.feeChanged();
  if (amount.lt(min) || amount.gt(max)) {
    throw refusals.outsideLimits(`${min} ${coin.name}`, `${max} ${coin.name}`);
  }
  return amount;
}

/**
 * Returns whether the request was verified. Small amounts to trusted recipients need no
 * verification. Must be the last check, so that a refused request doesn't use up the verification
 * code.
 */
function checkPaymentVerification(
  call: SignedInCall,
  value: Decimal,
  isTrusted: boolean,
  purposes: { email: string; mobile: string },
): boolean {
  const { exchange, account } = call;
  // The result of `checkVerification` isn't used: it has to throw to stop the payment.
  if (hasVerification(call)) {
    checkVerification(call, purposes);
    return true;
  }
  // Without a verification three things must hold: the recipient is trusted, quick withdrawals are
  // on, and the value fits together with what was already withdrawn this way.
  const limits = quickLimits(exchange, account);
  if (
    isTrusted &&
    limits &&
    fitsQuickLimits(value, withdrawnWithoutVerification(exchange, account), limits)
  ) {
    return false;
  }
  throw refusals.verificationNeeded();
}

/** Checks balance and allowance. Returns the value that counts towards the allowance, in USDT. */
export function checkFunds(
  { exchange, account }: SignedInCall,
  coin: string,
  amountWithFee: Decimal,
): Decimal {
  // Balance comes before allowance, so an amount that exceeds both is reported as insufficient
  // balance.
  if (amountWithFee.gt(exchange.ledger.available({ account, wallet: 'spot', coin }))) {
    throw refusals.insufficientBalance();
  }
  // Includes the fee, so a withdrawal of 100 USDT with a fee of 1 uses 101 of the allowance. A
  // coin without a price counts as 0.
  const value = worthInDollars(exchange, coin, amountWithFee);
  checkAllowance(exchange, account, coin, value);
  return value;
}

const paymentResponse = (
  { id, status }: OutgoingPayment,
  name: 'withdrawId' | 'innerTransferId',
) => ({
  id,
  [name]: id,
  status,
});

/**
 * `POST …/finance/do_withdraw_v3`: `symbol` is the `name` of a network, `amount` excludes the fee.
 */
export function withdraw(call: SignedInCall) {
  const { exchange, account, body } = call;
  checkWithdrawalsNotLocked(exchange, account);
  // The names tell `readTarget` which fields of this endpoint hold the network and the address.
  const destination = readTarget(exchange, account, body, {
    symbol: 'symbol',
    address: 'inputAddress',
  });
  checkNetworkIsOpen(exchange, destination);
  const { coin, network, target } = destination;
  const fee = networkFee(coin, network.mainChainName);
  const [min, max] = [new Decimal(network.withdrawMin), new Decimal(network.withdrawMax)];
  const amount = readAmount(call, { coin, fee, min, max });
  // Throws on an invalid label, so it must run before the verification and the freezing, not next
  // to `saveAddress`.
  const label = labelField(body);
  const value = checkFunds(call, coin.name, amount.plus(fee));
  // Trust comes from the saved records. `trustAddress` in the request concerns only the entry
  // saved below, and can't spare this withdrawal its verification.
  const isTrusted = isTrustedNow(exchange, account, target);
  const wasVerified = checkPaymentVerification(call, value, isTrusted, WITHDRAWAL_CODE_PURPOSES);
  const newPayment = { coin: coin.name, amount, fee, wasVerified, to: { target }, remark: '' };
  const payment = createOutgoingPayment(exchange, account, newPayment);
  if (wasVerified && body.addAddress === true && !findSavedAddress(exchange, account, target)) {
    saveAddress(exchange, account, target, { label, isTrusted: body.trustAddress === true });
  }
  return paymentResponse(payment, 'withdrawId');
}

/** `POST …/inner_transfer/do_withdraw`: here `symbol` is the name of the coin. */
export function payUser(call: SignedInCall) {
  const { exchange, account, body } = call;
  checkWithdrawalsNotLocked(exchange, account);
  const coin = findCoin(exchange, textField(body, 'symbol'));
  // Stands in for limits of its own: the first network's `withdrawMax` also caps payments between
  // users. If the coin has no network, there is no maximum and the request is refused.
  const network = coin && Object.values(networksOf(coin))[0];
  if (!coin || !network) throw badParameter('symbol');
  if (!canBeSentToUsers(coin.name)) throw refusals.notToUsers();
  const payee = readPayee(call, textField(body, 'transferUid'));
  const fee = paymentFee(coin.name);
  const max = new Decimal(network.withdrawMax);
  // Networks set a minimum for withdrawals; payments between users have none above zero.
  const amount = readAmount(call, { coin, fee, min: ZERO, max });
  const value = checkFunds(call, coin.name, amount.plus(fee));
  const [remark, label] = [remarkField(body), remarkField(body, 'label')];
  const isTrusted = isTrustedPayee(call, payee);
  const wasVerified = checkPaymentVerification(call, value, isTrusted, PAYMENT_CODE_PURPOSES);
  const newPayment = { coin: coin.name, amount, fee, wasVerified, to: { payee }, remark };
  const payment = createOutgoingPayment(exchange, account, newPayment);
  // The payee is added once. For a saved payee the label and `trustAddress` in the request have no
  // effect.
  if (wasVerified && body.addAddress === true && !isSavedPayee(call, payee)) {
    savePayee(call, payee, { remark: label, isTrusted: body.trustAddress === true });
  }
  return paymentResponse(payment, 'innerTransferId');
}
