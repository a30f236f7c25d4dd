/*
 * Provides placeholders shaped like the asset pages, to be shown while their data loads. Three
 * private pieces, a summary, a single tile and a grid of tiles, are combined into the exported
 * skeletons. Each exported one wraps its content in a single `Skeleton`, so the pieces must not
 * add their own.
 */
import type { ReactNode } from 'react';
import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';

/**
 * Three lines of text, then a row of four round-cornered buttons with labels.
 */
const Summary = () => (
  <>
    <div className="space-y-3 px-4 pt-5">
      <SkeletonBlock className="h-3 w-20" />
      <SkeletonBlock className="h-8 w-50" />
      <SkeletonBlock className="h-3 w-30" />
    </div>
    <div className="flex justify-around px-2 pt-6 pb-4">
      {repeat(
        4,
        <div className="flex flex-col items-center gap-2">
          <SkeletonBlock className="size-11 rounded-[14px]" />
          <SkeletonBlock className="h-3 w-10" />
        </div>,
      )}
    </div>
  </>
);

/**
 * The height comes from `className`, and `justify-between` pushes the header to the top and the
 * last bar to the bottom.
 */
const Tile = ({ className, children }: { className: string; children?: ReactNode }) => (
  <div className={`flex flex-col justify-between rounded-[14px] bg-surface p-3 ${className}`}>
    <div className="flex items-center gap-2">
      <SkeletonBlock className="size-6 rounded-full" />
      <SkeletonBlock className="h-3 w-10" />
    </div>
    {children}
    <SkeletonBlock className="h-3 w-3/4" />
  </div>
);

/**
 * The grid has six columns: one tile spans all 6, four tiles of 3 fill two rows, and three tiles
 * of 2 fill the last. Changing a count or a span leaves gaps.
 */
const Tiles = () => (
  <div className="grid grid-cols-6 gap-3 px-4 pt-15">
    <Tile className="col-span-6 h-18" />
    {repeat(4, <Tile className="col-span-3 h-24" />)}
    {repeat(3, <Tile className="col-span-2 h-28" />)}
  </div>
);

export const CoinCardsSkeleton = () => (
  <Skeleton>
    <Tiles />
  </Skeleton>
);

export const OverviewSkeleton = () => (
  <Skeleton>
    <Summary />
    <div className="flex items-center gap-5 px-4 pt-6">
      <SkeletonBlock className="size-24 rounded-full" />
      <div className="flex-1 space-y-4">{repeat(3, <SkeletonBlock className="h-4 w-full" />)}</div>
    </div>
    <Tiles />
  </Skeleton>
);

/**
 * The summary is followed by eight list rows, each with an icon and two lines of text on both
 * sides.
 */
export const AccountSkeleton = () => (
  <Skeleton>
    <Summary />
    <div className="px-4 pt-4">
      {repeat(
        8,
        <div className="flex items-center gap-3 py-3">
          <SkeletonBlock className="size-8 rounded-full" />
          <div className="flex-1 space-y-2">
            <SkeletonBlock className="h-3.5 w-16" />
            <SkeletonBlock className="h-3 w-24" />
          </div>
          <div className="flex flex-col items-end gap-2">
            <SkeletonBlock className="h-3.5 w-20" />
            <SkeletonBlock className="h-3 w-14" />
          </div>
        </div>,
      )}
    </div>
  </Skeleton>
);
