import type { Contract } from '@/data/futures/account';
import type { NullableDecimal } from '@/lib/futures';
import { useText } from '@/texts';
import { contractsOfPart, type PositionPart } from '../sheets/PositionPart';

interface NotLaterProps {
  readonly part: PositionPart;
  /** Size of the position, in contracts. */
  readonly held: NullableDecimal;
  readonly contract: Contract;
}

/**
 * Tells the user that a target for a fixed quantity doesn't cover later additions. Only necessary
 * if that quantity is the whole position.
 */
export function LaterAdditionsNote({ part, held, contract }: NotLaterProps) {
  const t = useText();
  const isAll = held && contractsOfPart(part, held, contract)?.gte(held);
  return isAll ? <p className="text-12 text-tertiary">{t('trade_laterNotCovered')}</p> : null;
}
