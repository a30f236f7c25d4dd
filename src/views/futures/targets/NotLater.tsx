import type { Contract } from '@/data/futures/account';
import type { Figure } from '@/lib/futures';
import { useText } from '@/texts';
import { contractsOfPart, type Part } from '../sheets/Part';

interface NotLaterProps {
  readonly part: Part;
  /** In contracts. */
  readonly held: Figure;
  readonly contract: Contract;
}

/** What is set for a part stays as large as it is: for all of a position that has to be said. */
export function NotLater({ part, held, contract }: NotLaterProps) {
  const t = useText();
  const isAll = held && contractsOfPart(part, held, contract)?.gte(held);
  return isAll ? <p className="text-12 text-tertiary">{t('trade_laterNotCovered')}</p> : null;
}
