/*
 * Handles the two requests that send money out of an account: a withdrawal to an outside address
 * and a payment to another user. Both take the same path: check for a pause, find coin and
 * recipient, compare the amount with fee and limits, check the funds, and ask for proof last. Each
 * of these steps refuses by throwing, so a payment is created, and its amount and fee frozen, only
 * for a request that has passed them all. A verified request may then also add the recipient to
 * the address book.
 */
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { fitsQuickLimits } from '@/lib/withdrawals';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import { amountDecimals, type Coin } from '../../markets/coins';
import { isSaved, isTrustedPayee, readPayee, remarkField, savePayee } from '../addressBook/payees';
import { findSaved, isTrustedNow, labelField, saveAddress } from '../addressBook/savedAddresses';
import { findCoin } from '../networks/findOpenNetworks';
import { networksOf } from '../networks/networks';
import { checkVerification } from '../security/verification';
import { checkAllowance, sentWithoutProof } from './allowance';
import { canBeSentToUsers, networkFee, paymentFee } from './fees';
import { createOutgoingPayment, type OutgoingPayment, worthInDollars } from './outgoingPayments';
import { checkPause } from './pause';
import { quickLimits } from './quickWithdrawal';
import { checkIsOpen, readTarget } from './target';

const BY_PASSKEY = 2;
const BY_CODES = 1;

/**
 * Returns whether the request contains a verification. Flags such as `trusted` are ignored: the
 * exchange's own records decide whether an address is trusted.
 */
const bringsProof = ({ body }: SignedInCall) =>
  body.validateType === BY_PASSKEY || body.validCodeType === BY_CODES;

/**
 * What `readAmount` holds a request against. `least` and `most` apply to the amount without the
 * fee, in units of the coin.
 */
interface Sum {
  readonly coin: Coin;
  readonly fee: Decimal;
  readonly least: Decimal;
  readonly most: Decimal;
}

function readAmount({ body }: SignedInCall, { coin, fee, least, most }: Sum): Decimal {
  const amount = decimalField(body, 'amount');
  if (amount.decimalPlaces() > amountDecimals(coin)) throw badParameter('amount');
  // The fee in the request is only compared, not used: a client that showed an outdated fee is
  // refused instead of being charged another sum. A missing or empty `fee` counts as 0, so it
  // passes only if the payment is free.
  if (!tryParseDecimal(String(body.fee || 0))?.eq(fee)) throw refusals.feeChanged();
  // Both limits are themselves allowed: with a `least` of 10, an amount of 10 passes and 9.99
  // doesn't.
  if (amount.lt(least) || amount.gt(most)) {
    throw refusals.outsideLimits(`${least} ${coin.name}`, `${most} ${coin.name}`);
  }
  return amount;
}

/**
 * Returns whether the request was verified; small amounts to trusted recipients don't need it. Must
 * be the last check, so that a refused request doesn't use up the verification code.
 */
function checkProof(
  call: SignedInCall,
  value: Decimal,
  isTrusted: boolean,
  purposes: { email: string; mobile: string },
): boolean {
  const { exchange, account } = call;
  // Once a request claims a verification, that decides alone. A wrong code throws and doesn't fall
  // back to the quick limits below.
  if (bringsProof(call)) {
    checkVerification(call, purposes);
    return true;
  }
  // `limits` is null while quick withdrawals are turned off; then even a trusted recipient needs a
  // verification.
  const limits = quickLimits(exchange, account);
  if (isTrusted && limits && fitsQuickLimits(value, sentWithoutProof(exchange, account), limits)) {
    return false;
  }
  throw refusals.verificationNeeded();
}

/** Checks balance and allowance. Returns the value that counts towards the allowance, in USDT. */
export function checkFunds(
  { exchange, account }: SignedInCall,
  coin: string,
  whole: Decimal,
): Decimal {
  // `whole` includes the fee. Spending exactly the available balance is allowed.
  if (whole.gt(exchange.ledger.available({ account, wallet: 'spot', coin }))) {
    throw refusals.insufficientBalance();
  }
  const value = worthInDollars(exchange, coin, whole);
  checkAllowance(exchange, account, coin, value);
  return value;
}

/**
 * The id appears twice, as `id` and under the name that belongs to the endpoint. The status is the
 * one after creation, so a payment to a user is normally completed here already.
 */
const answerOf = ({ id, status }: OutgoingPayment, name: 'withdrawId' | 'innerTransferId') => ({
  id,
  [name]: id,
  status,
});

/**
 * `POST …/finance/do_withdraw_v3`: `symbol` is the `name` of a network, `amount` excludes the fee.
 */
export function withdraw(call: SignedInCall) {
  const { exchange, account, body } = call;
  checkPause(exchange, account);
  const found = readTarget(exchange, account, body, { symbol: 'symbol', address: 'inputAddress' });
  checkIsOpen(exchange, found);
  const { coin, network, target } = found;
  const fee = networkFee(coin, network.mainChainName);
  const [least, most] = [new Decimal(network.withdrawMin), new Decimal(network.withdrawMax)];
  const amount = readAmount(call, { coin, fee, least, most });
  // Read before the proof, although it is needed only at the end: a label that is too long must be
  // refused while no code is used and no money frozen.
  const label = labelField(body);
  const value = checkFunds(call, coin.name, amount.plus(fee));
  const isTrusted = isTrustedNow(exchange, account, target);
  const isProven = checkProof(call, value, isTrusted, { email: '10', mobile: '10' });
  const order = { coin: coin.name, amount, fee, isProven, to: { target }, remark: '' };
  const departure = createOutgoingPayment(exchange, account, order);
  // An address that is already saved keeps its label and trust, whatever the request says.
  if (isProven && body.addAddress === true && !findSaved(exchange, account, target)) {
    saveAddress(exchange, account, target, { label, isTrusted: body.trustAddress === true });
  }
  return answerOf(departure, 'withdrawId');
}

/** `POST …/inner_transfer/do_withdraw`: here `symbol` is the name of the coin. */
export function payUser(call: SignedInCall) {
  const { exchange, account, body } = call;
  checkPause(exchange, account);
  const coin = findCoin(exchange, textField(body, 'symbol'));
  // A payment to a user runs over no network, but its maximum is taken from the first network of
  // the coin. A coin without networks is therefore refused like an unknown one.
  const network = coin && Object.values(networksOf(coin))[0];
  if (!coin || !network) throw badParameter('symbol');
  if (!canBeSentToUsers(coin.name)) throw refusals.notToUsers();
  const payee = readPayee(call, textField(body, 'transferUid'));
  const fee = paymentFee(coin.name);
  const most = new Decimal(network.withdrawMax);
  const amount = readAmount(call, { coin, fee, least: ZERO, most });
  const value = checkFunds(call, coin.name, amount.plus(fee));
  // `remark` goes with the payment, `label` becomes the remark in the payer's address book.
  const [remark, label] = [remarkField(body), remarkField(body, 'label')];
  const isTrusted = isTrustedPayee(call, payee);
  const isProven = checkProof(call, value, isTrusted, { email: '19', mobile: '34' });
  const order = { coin: coin.name, amount, fee, isProven, to: { payee }, remark };
  const departure = createOutgoingPayment(exchange, account, order);
  if (isProven && body.addAddress === true && !isSaved(call, payee)) {
    savePayee(call, payee, { remark: label, isTrusted: body.trustAddress === true });
  }
  return answerOf(departure, 'innerTransferId');
}
