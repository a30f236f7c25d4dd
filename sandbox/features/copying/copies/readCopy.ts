/*
 * Reads and checks the request fields of copies, and finds the copies a request is about. The
 * field readers throw `badParameter` with the name of the field, and `readCopySettings` combines
 * them into the settings of a copy. The finders build on each other: `copiesOfLeader` filters by
 * trader, `latestCopyOfLeader` takes the last of those, and `findRunningCopy` insists that it
 * still runs.
 */
import { ALL_PAIRS, COPY_AMOUNT_DECIMALS, expandAllPairs, MAX_TARGET_RATIO } from '@/lib/copying';
import { Decimal } from '@/lib/decimal';
import { badParameter, decimalField, integerField, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import type { Leader } from '../leaders/Leader';
import { type Copy, type CopySettings, copiesOf } from './Copy';

type Body = Record<string, unknown>;

/** Smallest and largest amount of a copy, in USDT. */
export const COPY_LIMITS = { min: new Decimal(10), max: new Decimal(200_000) } as const;

/**
 * Refuses an amount with too many decimals instead of rounding it, so the amount moved is exactly
 * the one requested.
 */
export function amountField(body: Body, name: string): Decimal {
  const amount = decimalField(body, name);
  if (amount.decimalPlaces() > COPY_AMOUNT_DECIMALS) throw badParameter(name);
  return amount;
}

/**
 * Checks only the shape: an empty list and unknown names pass here and are dealt with in
 * `readCopySettings`.
 */
export function pairsField(body: Body, name: string): readonly string[] {
  const value = body[name];
  if (!Array.isArray(value) || !value.every((pair) => typeof pair === 'string')) {
    throw badParameter(name);
  }
  return value;
}

/**
 * Accepts real booleans only; 1 or "true" is refused.
 */
export function booleanField(body: Body, name: string): boolean {
  const value = body[name];
  if (typeof value !== 'boolean') throw badParameter(name);
  return value;
}

/**
 * Both ends of the range, 0 and `MAX_TARGET_RATIO`, are allowed.
 */
function ratioField(body: Body, name: string): number {
  const value = integerField(body, name, 0);
  if (value < 0 || value > MAX_TARGET_RATIO) throw badParameter(name);
  return value;
}

/** Reads the settings of a copy, without its amount. */
export function readCopySettings(
  body: Body,
  { pairs: offeredPairs }: Leader,
  currentCopy?: Copy,
): CopySettings {
  if (body.followMode !== 'SMART_MODE') throw badParameter('followMode');
  const selectedPairs = pairsField(body, 'followPairs');
  // If the trader offers A and B and the copy already follows C, a selection of A, C and D becomes
  // A and C. For a new copy, C would be dropped as well.
  const allowedPairs = [...offeredPairs, ...(currentCopy?.settings.pairs ?? []), ALL_PAIRS];
  const pairs = expandAllPairs(selectedPairs, offeredPairs).filter((pair) =>
    allowedPairs.includes(pair),
  );
  // Pairs that aren't allowed are dropped silently; the request fails only if none is left.
  if (pairs.length === 0) throw refusals.symbolsNotLed();
  return {
    pairs,
    followsNewPairs: booleanField(body, 'autoFollowNewPairs'),
    ratios: {
      takeProfit: ratioField(body, 'takeProfitRatio'),
      stopLoss: ratioField(body, 'stopLossRatio'),
    },
  };
}

/** Returns the user's copies of the lead trader in `leaderUid`, oldest first. */
export function copiesOfLeader({ exchange, account }: SignedInCall, fields: Body): Copy[] {
  const uid = textField(fields, 'leaderUid');
  return copiesOf(exchange, account).filter(({ leader }) => leader.uid === uid);
}

export const latestCopyOfLeader = (call: SignedInCall, fields: Body): Copy | null =>
  copiesOfLeader(call, fields).at(-1) ?? null;

/**
 * Throws the same refusal whether the user has never copied the trader or the newest copy has
 * ended, so callers can rely on a running copy.
 */
export function findRunningCopy(call: SignedInCall, fields: Body): Copy {
  const copy = latestCopyOfLeader(call, fields);
  if (!copy?.isRunning) throw refusals.noSuchCopy();
  return copy;
}
