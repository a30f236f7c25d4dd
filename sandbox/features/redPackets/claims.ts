/*
 * Previews and claims red packets by passphrase. Both calls look the packet up through
 * `findPacket`, so they share one count of wrong passphrases per account. The caller's own claim
 * is looked for before the packet is checked for being open, so an account that has claimed hears
 * about its claim even when the packet has expired or is empty.
 */
import { textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { defineAccountState } from '../state';
import { checkWithdrawalsNotLocked } from '../withdrawals/lock';
import { claimShare, expiryOf, packetsOf, type RedPacket } from './RedPacket';

const MAX_WRONG_PASSPHRASES = 10;
const WRONG_PASSPHRASE_PERIOD_MS = 10 * 60_000;

const wrongPassphrasesOf = defineAccountState('wrong passphrases', () => ({
  times: [] as readonly number[],
}));

/**
 * Finds the red packet by its passphrase. After too many wrong passphrases, refuses even a correct
 * one, so that nobody can guess them.
 */
function findPacket({ exchange, account, body }: SignedInCall): RedPacket {
  const now = exchange.now();
  const wrong = wrongPassphrasesOf(exchange, account);
  wrong.times = wrong.times.filter((time) => time > now - WRONG_PASSPHRASE_PERIOD_MS);
  // The tenth wrong passphrase is still answered with `noSuchPacket`; the next attempt is refused
  // here. Refused attempts aren't recorded, so they don't prolong the block, which ends when the
  // oldest of the ten is ten minutes old.
  if (wrong.times.length >= MAX_WRONG_PASSPHRASES) throw refusals.tooManyPassphrases();
  const packet = packetsOf(exchange).byPassphrase.get(textField(body, 'passphrase').trim());
  if (packet) return packet;
  wrong.times = [...wrong.times, now];
  throw refusals.noSuchPacket();
}

const ownClaim = ({ claims }: RedPacket, { account }: SignedInCall) =>
  claims.find((claim) => claim.account === account);

function checkIsOpen(packet: RedPacket, { exchange }: SignedInCall) {
  // Must come before the check for shares: a refund empties `unclaimedShares`, so a refunded
  // packet would otherwise be reported as empty instead of expired.
  if (packet.refund || expiryOf(packet) <= exchange.now()) throw refusals.packetExpired();
  if (packet.unclaimedShares.length === 0) throw refusals.packetEmpty();
}

export function previewPacket(call: SignedInCall) {
  const packet = findPacket(call);
  const claim = ownClaim(packet, call);
  if (!claim) checkIsOpen(packet, call);
  return {
    passphrase: packet.passphrase,
    creatorName: packet.sender.nickName,
    creatorIsSelf: packet.sender === call.account,
    greeting: packet.greeting,
    alreadyClaimed: claim !== undefined,
    coinSymbol: packet.coin,
    claimedAmount: claim?.amount.toString() ?? null,
  };
}

export function claimPacket(call: SignedInCall) {
  const { exchange, account } = call;
  checkWithdrawalsNotLocked(exchange, account);
  const packet = findPacket(call);
  if (ownClaim(packet, call)) throw refusals.packetClaimedAlready();
  checkIsOpen(packet, call);
  const claim = claimShare(exchange, packet, account);
  // `checkIsOpen` has already ruled this out; the check narrows the type of `claim`.
  if (!claim) throw refusals.packetEmpty();
  return {
    passphrase: packet.passphrase,
    coinSymbol: packet.coin,
    amount: claim.amount.toString(),
    claimTime: new Date(claim.time).toISOString(),
    claimTimestamp: claim.time,
  };
}
