import { badParameter, integerField } from '../../../http/readBody';
import type { SignedInCall } from '../../../http/route';
import type { Leader, LeaderPrivacy } from './Leader';

const PERIODS = [7, 15, 30, 180];

/** Reads a period, in days. */
export function periodField(fields: Record<string, unknown>, name: string): number {
  const days = integerField(fields, name);
  if (!PERIODS.includes(days)) throw badParameter(name);
  return days;
}

/**
 * Returns whether the user may see a figure. Hidden figures are visible to the lead trader only.
 */
export const canSeeFigure = (
  { account }: SignedInCall,
  { uid, shows }: Leader,
  figure: keyof LeaderPrivacy,
) => shows[figure] || uid === account.uid;

/**
 * Returns whether the user copies this trader. False once the trader has removed them, although the
 * copy may still hold positions.
 */
export const isFollowedByUser = ({ account }: SignedInCall, leader: Leader) =>
  leader.presentCopies().some(({ follower }) => follower === account);
