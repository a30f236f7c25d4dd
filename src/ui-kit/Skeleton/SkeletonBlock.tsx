/** One text, number or picture of a `Skeleton`: `<SkeletonBlock className="h-3 w-20" />`. */
export const SkeletonBlock = ({ className }: { className: string }) => (
  <span className={`block max-w-full shrink-0 rounded bg-skeleton ${className}`} />
);
