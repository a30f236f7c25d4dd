import { badParameter, integerField } from '../../../http/readBody';
import type { SignedInCall } from '../../../http/route';
import { copiesOf } from '../copies/Copy';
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

export const isFollowed = ({ exchange, account }: SignedInCall, leader: Leader) =>
  copiesOf(exchange, account).some((copy) => copy.leader === leader && copy.isRunning);
