import { allowsCard } from '@/lib/cards';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { TETHER } from '../../markets/coins';
import { takeProof } from '../security/verification';
import { balanceOf, type Card, cardIn } from './cards';
import { CARD_PROOF } from './toppingUp';

const YEARS = 3;

/** Until when a card can be used: "05/2029". */
function validUntil({ time }: Card): string {
  const made = new Date(time);
  const month = String(made.getUTCMonth() + 1).padStart(2, '0');
  return `${month}/${made.getUTCFullYear() + YEARS}`;
}

/** The code on its back, which belongs to nobody. */
const codeOf = ({ id }: Card) => String((id * 7919) % 1000).padStart(3, '0');

/** `POST …/user/cardFlipQueryData`: what may be seen without proof. */
export function cardBack(call: SignedInCall) {
  const card = cardIn(call);
  return {
    decryptionValidPeriod: card.number && validUntil(card),
    cardNumberFirst: card.number.slice(0, 4),
    cardNumberLast: card.number.slice(-4),
  };
}

/** `POST …/user/cardDetail`: all that is on a card, and whose it is. */
export function cardSecrets(call: SignedInCall) {
  const { exchange, account } = call;
  const card = cardIn(call);
  if (!allowsCard('reveal', card.state)) throw refusals.cardStateForbids();
  takeProof(call, CARD_PROOF);
  const { number, type, holder, state } = card;
  const { fields } = holder;
  const spot = { account, wallet: 'spot', coin: TETHER.name } as const;
  const balance = balanceOf(card).toString();
  return {
    ...fields,
    userName: `${fields.firstName} ${fields.lastName}`.toUpperCase(),
    holderId: holder.id,
    cardNo: card.cardNo,
    cardNumber: number.replace(/\d{4}(?=\d)/g, '$& '),
    cardNumberLast: number.slice(-4),
    decryptionCvv: codeOf(card),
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
