import { isCardActionAllowed } from '@/lib/cards';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { TETHER } from '../../markets/coins';
import { checkVerification } from '../security/verification';
import { type Card, cardBalanceOf, findRequestedCard } from './cards';
import { CARD_CODE_PURPOSES } from './topUpRequests';

const VALIDITY_YEARS = 3;

/** Returns the expiry date of a card, such as "05/2029". */
function validUntil({ time }: Card): string {
  const issuedAt = new Date(time);
  const month = String(issuedAt.getUTCMonth() + 1).padStart(2, '0');
  return `${month}/${issuedAt.getUTCFullYear() + VALIDITY_YEARS}`;
}

/** Returns a made-up security code (CVV). */
const securityCodeOf = ({ id }: Card) => String((id * 7919) % 1000).padStart(3, '0');

/** Handles `POST …/user/cardFlipQueryData`: the card data that is shown without verification. */
export function cardBack(call: SignedInCall) {
  const card = findRequestedCard(call);
  return {
    decryptionValidPeriod: card.number && validUntil(card),
    cardNumberFirst: card.number.slice(0, 4),
    cardNumberLast: card.number.slice(-4),
  };
}

/** Handles `POST …/user/cardDetail`: all data of a card and its holder, after verification. */
export function cardDetails(call: SignedInCall) {
  const { exchange, account } = call;
  const card = findRequestedCard(call);
  if (!isCardActionAllowed('reveal', card.state)) throw refusals.cardStateForbids();
  checkVerification(call, CARD_CODE_PURPOSES);
  const { number, type, holder, state } = card;
  const { fields } = holder;
  const spot = { account, wallet: 'spot', coin: TETHER.name } as const;
  const balance = cardBalanceOf(card).toString();
  return {
    ...fields,
    userName: `${fields.firstName} ${fields.lastName}`.toUpperCase(),
    holderId: holder.id,
    cardNo: card.cardNo,
    cardNumber: number.replace(/\d{4}(?=\d)/g, '$& '),
    cardNumberLast: number.slice(-4),
    decryptionCvv: securityCodeOf(card),
    decryptionValidPeriod: validUntil(card),
    cardBalance: balance,
    cardNormalBalance: balance,
    cardLockBalance: '0',
    spotAvailableBalance: exchange.ledger.available(spot).toString(),
    organization: type.organization,
    cardConfigId: type.id,
    feeRate: type.feeRate.toNumber(),
    status: state,
  };
}
