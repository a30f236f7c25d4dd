import { textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { defineAccountState } from '../state';
import { checkPause } from '../withdrawals/pause';
import { claimShare, expiryOf, packetsOf, type RedPacket } from './RedPacket';

const MOST_WRONG = 10;
const WATCHED_MS = 10 * 60_000;

const wrongOnes = defineAccountState('wrong passphrases', () => ({
  times: [] as readonly number[],
}));

/**
 * Finds the red packet by its passphrase. After `MOST_WRONG` wrong passphrases within `WATCHED_MS`,
 * refuses even a correct one, so that nobody can guess them.
 */
function findPacket({ exchange, account, body }: SignedInCall): RedPacket {
  const now = exchange.now();
  const wrong = wrongOnes(exchange, account);
  wrong.times = wrong.times.filter((time) => time > now - WATCHED_MS);
  if (wrong.times.length >= MOST_WRONG) throw refusals.tooManyPassphrases();
  const packet = packetsOf(exchange).byPassphrase.get(textField(body, 'passphrase').trim());
  if (packet) return packet;
  wrong.times = [...wrong.times, now];
  throw refusals.noSuchPacket();
}

const ownClaim = ({ claims }: RedPacket, { account }: SignedInCall) =>
  claims.find((claim) => claim.account === account);

function checkIsOpen(packet: RedPacket, { exchange }: SignedInCall) {
  if (packet.refund || expiryOf(packet) <= exchange.now()) throw refusals.packetExpired();
  if (packet.open.length === 0) throw refusals.packetEmpty();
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
  checkPause(exchange, account);
  const packet = findPacket(call);
  if (ownClaim(packet, call)) throw refusals.packetClaimedAlready();
  checkIsOpen(packet, call);
  const claim = claimShare(exchange, packet, account);
  if (!claim) throw refusals.packetEmpty();
  return {
    passphrase: packet.passphrase,
    coinSymbol: packet.coin,
    amount: claim.amount.toString(),
    claimTime: new Date(claim.time).toISOString(),
    claimTimestamp: claim.time,
  };
}
