import { endPageBlock, getBlocksUnderAppLock, type PageBlock, pageBlocks } from './pageBlocks';

/**
 * Returns a function that shows a text on the blocked page. Call the returned function if the
 * request that a tap has sent is late. Must itself be called in the event handler of the tap, as it
 * remembers what blocks the page at that moment.
 *
 * The returned function unblocks the page instead if the user can't leave it, because it is the
 * app's first page, or if a further tap may repeat the action (`mayRepeat`). It returns whether the
 * page is still blocked, and so shows `lateText`.
 */
export function prepareLateRequestNotice({
  mayRepeat,
}: {
  readonly mayRepeat: boolean;
}): (lateText: string) => boolean {
  const blockIds = getBlocksUnderAppLock().map(({ id }) => id);
  const belongsToTap = ({ id }: PageBlock) => blockIds.includes(id);
  return (lateText) => {
    // Earlier blocks may belong to other requests of the same tap, which have finished or report
    // their own delay.
    const isLatest = ({ id }: PageBlock) => id === blockIds.at(-1);
    pageBlocks.setState(
      (all) => all.map((block) => (isLatest(block) ? { ...block, lateText } : block)),
      true,
    );
    const unneededBlocks = pageBlocks
      .getState()
      .filter((block) => mayRepeat || block.isOnFirstPage);
    unneededBlocks.filter(belongsToTap).forEach(endPageBlock);
    return getBlocksUnderAppLock().some(belongsToTap);
  };
}
