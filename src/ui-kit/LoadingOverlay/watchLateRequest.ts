import { endPageBlock, getBlocksUnderLock, type PageBlock, pageBlocks } from './pageBlocks';

/**
 * Returns the function to call if the request of a tap is late. Must be called in the event handler
 * of the tap, as it remembers what blocks the page at that moment.
 *
 * The returned function shows `about` on the blocked page, which the user can then leave. If a
 * further tap `mayRepeat` the action, or on the first page, which can't be left, it unblocks the
 * page instead. It returns whether the page is still blocked, and so shows `about`.
 */
export function watchLateRequest(mayRepeat: boolean): (about: string) => boolean {
  const held = getBlocksUnderLock().map(({ id }) => id);
  const isMine = ({ id }: PageBlock) => held.includes(id);
  return (about) => {
    // Earlier ones may belong to other requests of the same tap, which have finished or report
    // their own delay.
    const isLast = ({ id }: PageBlock) => id === held.at(-1);
    pageBlocks.setState(
      (all) => all.map((hold) => (isLast(hold) ? { ...hold, about } : hold)),
      true,
    );
    const free = pageBlocks.getState().filter((hold) => mayRepeat || hold.isOnFirstPage);
    free.filter(isMine).forEach(endPageBlock);
    return getBlocksUnderLock().some(isMine);
  };
}
