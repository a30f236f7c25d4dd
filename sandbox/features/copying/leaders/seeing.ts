import { badParameter, integerField } from '../../../http/readBody';
import type { SignedInCall } from '../../../http/route';
import type { Leader, Privacy } from './Leader';

const PERIODS = [7, 15, 30, 180];

/** In days. */
export function periodField(fields: Record<string, unknown>, name: string): number {
  const days = integerField(fields, name);
  if (!PERIODS.includes(days)) throw badParameter(name);
  return days;
}

/** Only he himself sees what he hides. */
export const mayISee = ({ account }: SignedInCall, { uid, shows }: Leader, what: keyof Privacy) =>
  shows[what] || uid === account.uid;

/** Not by whom he has removed, though the copy may still hold something. */
export const isFollowed = ({ account }: SignedInCall, leader: Leader) =>
  leader.presentCopies().some(({ follower }) => follower === account);
