import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { fitsQuickLimits } from '@/lib/withdrawals';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import { amountDecimals, type Coin } from '../../markets/coins';
import { isSaved, isTrustedPayee, readPayee, remarkField, savePayee } from '../addressBook/payees';
import { findSaved, isTrustedNow, labelField, saveAddress } from '../addressBook/savedAddresses';
import { networksOf } from '../networks/networks';
import { findCoin } from '../networks/openNetworks';
import { takeProof } from '../security/verification';
import { checkAllowance, sentWithoutProof } from './allowance';
import { type Departure, depart, worthInDollars } from './departures';
import { goesToUsers, networkFee, paymentFee } from './fees';
import { checkPause } from './pause';
import { quickLimits } from './quickWithdrawal';
import { checkIsOpen, readTarget } from './target';

const BY_PASSKEY = 2;
const BY_CODES = 1;

/** The flags of the request say nothing: what is trusted stands in the exchange's own books. */
const bringsProof = ({ body }: SignedInCall) =>
  body.validateType === BY_PASSKEY || body.validCodeType === BY_CODES;

interface Sum {
  readonly coin: Coin;
  readonly fee: Decimal;
  readonly least: Decimal;
  readonly most: Decimal;
}

function readAmount({ body }: SignedInCall, { coin, fee, least, most }: Sum): Decimal {
  const amount = decimalField(body, 'amount');
  if (amount.decimalPlaces() > amountDecimals(coin)) throw badParameter('amount');
  if (!tryParseDecimal(String(body.fee || 0))?.eq(fee)) throw refusals.feeChanged();
  if (amount.lt(least) || amount.gt(most)) {
    throw refusals.outsideLimits(`${least} ${coin.name}`, `${most} ${coin.name}`);
  }
  return amount;
}

/** Asked last, so that no code is used up for what is refused anyway. */
function checkProof(
  call: SignedInCall,
  value: Decimal,
  isTrusted: boolean,
  purposes: { email: string; mobile: string },
): boolean {
  const { exchange, account } = call;
  if (bringsProof(call)) {
    takeProof(call, purposes);
    return true;
  }
  const limits = quickLimits(exchange, account);
  if (isTrusted && limits && fitsQuickLimits(value, sentWithoutProof(exchange, account), limits)) {
    return false;
  }
  throw refusals.proofNeeded();
}

/** Answers what it is worth, which counts towards the allowance. */
export function checkMeans(
  { exchange, account }: SignedInCall,
  coin: string,
  whole: Decimal,
): Decimal {
  if (whole.gt(exchange.ledger.available({ account, wallet: 'spot', coin }))) {
    throw refusals.insufficientBalance();
  }
  const value = worthInDollars(exchange, coin, whole);
  checkAllowance(exchange, account, coin, value);
  return value;
}

const answerOf = ({ id, status }: Departure, name: 'withdrawId' | 'innerTransferId') => ({
  id,
  [name]: id,
  status,
});

/** `POST …/finance/do_withdraw_v3`: `symbol` is the `name` of a network, `amount` what arrives. */
export function withdraw(call: SignedInCall) {
  const { exchange, account, body } = call;
  checkPause(exchange, account);
  const found = readTarget(exchange, account, body, { symbol: 'symbol', address: 'inputAddress' });
  checkIsOpen(exchange, found);
  const { coin, network, target } = found;
  const fee = networkFee(coin, network.mainChainName);
  const [least, most] = [new Decimal(network.withdrawMin), new Decimal(network.withdrawMax)];
  const amount = readAmount(call, { coin, fee, least, most });
  const label = labelField(body);
  const value = checkMeans(call, coin.name, amount.plus(fee));
  const isTrusted = isTrustedNow(exchange, account, target);
  const isProven = checkProof(call, value, isTrusted, { email: '10', mobile: '10' });
  const order = { coin: coin.name, amount, fee, isProven, to: { target }, remark: '' };
  const departure = depart(exchange, account, order);
  if (isProven && body.addAddress === true && !findSaved(exchange, account, target)) {
    saveAddress(exchange, account, target, { label, isTrusted: body.trustAddress === true });
  }
  return answerOf(departure, 'withdrawId');
}

/** `POST …/inner_transfer/do_withdraw`: `symbol` is the coin here. */
export function pay(call: SignedInCall) {
  const { exchange, account, body } = call;
  checkPause(exchange, account);
  const coin = findCoin(exchange, textField(body, 'symbol'));
  const network = coin && Object.values(networksOf(coin))[0];
  if (!coin || !network) throw badParameter('symbol');
  if (!goesToUsers(coin.name)) throw refusals.notToUsers();
  const payee = readPayee(call, textField(body, 'transferUid'));
  const fee = paymentFee(coin.name);
  const most = new Decimal(network.withdrawMax);
  const amount = readAmount(call, { coin, fee, least: ZERO, most });
  const value = checkMeans(call, coin.name, amount.plus(fee));
  const [remark, label] = [remarkField(body), remarkField(body, 'label')];
  const isTrusted = isTrustedPayee(call, payee);
  const isProven = checkProof(call, value, isTrusted, { email: '19', mobile: '34' });
  const order = { coin: coin.name, amount, fee, isProven, to: { payee }, remark };
  const departure = depart(exchange, account, order);
  if (isProven && body.addAddress === true && !isSaved(call, payee)) {
    savePayee(call, payee, { remark: label, isTrusted: body.trustAddress === true });
  }
  return answerOf(departure, 'innerTransferId');
}
