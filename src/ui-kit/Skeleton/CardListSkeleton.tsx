import { repeat, Skeleton, SkeletonBlock } from './Skeleton';

interface CardListSkeletonProps {
  cards?: number;
  /** Rows of values in each card, below its title. */
  rows?: number;
  /** Whether each card ends with a button. */
  hasButton?: boolean;
  /** Padding of the list. Replace it if the page has its own. */
  className?: string;
}

/**
 * Placeholder for a list of cards with a title and rows of values, such as orders, positions or
 * messages.
 */
export const CardListSkeleton = ({
  cards = 3,
  rows = 2,
  hasButton = false,
  className = 'px-4 py-3',
}: CardListSkeletonProps) => (
  <Skeleton className={`space-y-3 ${className}`}>
    {repeat(
      cards,
      <div className="space-y-4 rounded-xl bg-surface p-4">
        <div className="flex items-center gap-2">
          <SkeletonBlock className="size-6.5 rounded-full" />
          <SkeletonBlock className="h-4 w-24" />
          <SkeletonBlock className="ms-auto h-3 w-14" />
        </div>
        {repeat(
          rows,
          <div className="flex justify-between">
            <div className="space-y-1.5">
              <SkeletonBlock className="h-2.5 w-14" />
              <SkeletonBlock className="h-3.5 w-24" />
            </div>
            <div className="flex flex-col items-end gap-1.5">
              <SkeletonBlock className="h-2.5 w-10" />
              <SkeletonBlock className="h-3.5 w-16" />
            </div>
          </div>,
        )}
        {hasButton && <SkeletonBlock className="h-8 w-full rounded-lg" />}
      </div>,
    )}
  </Skeleton>
);
