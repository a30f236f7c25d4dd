import { endHold, type Hold, holds, holdsOnPage } from './holds';

/**
 * All that holds the page at this moment belongs to one tap, as nothing else could be tapped since.
 * Answers how to say that its request is late. What it holds can then be left, but stays as it was sent;
 * free are only the first page, as nobody can leave it, and whatever another tap `mayRepeat`. That in turn
 * answers whether the user reads it there.
 */
export function heldByTap(mayRepeat: boolean): (about: string) => boolean {
  const held = holdsOnPage().map(({ id }) => id);
  const isMine = ({ id }: Hold) => held.includes(id);
  return (about) => {
    // Those before it may be for other requests of the same tap, which are late or done by themselves.
    const isLast = ({ id }: Hold) => id === held.at(-1);
    holds.setState((all) => all.map((hold) => (isLast(hold) ? { ...hold, about } : hold)), true);
    const free = holds.getState().filter((hold) => mayRepeat || hold.isOnFirstPage);
    free.filter(isMine).forEach(endHold);
    return holdsOnPage().some(isMine);
  };
}
