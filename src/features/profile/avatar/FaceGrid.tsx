import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Choice } from '@/ui-kit/Choice/Choice';
import { Picture } from '@/ui-kit/Picture/Picture';
import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import type { Face } from '../queries';

const GRID = 'grid grid-cols-4 gap-3';

interface FaceGridProps {
  readonly faces: readonly Face[];
  readonly isChosen: (face: Face) => boolean;
  readonly onTap: (face: Face) => void;
  /** Before the pictures. */
  readonly first?: ReactNode;
  /** In the corner of each. */
  readonly mark?: (face: Face) => ReactNode;
}

/** Pictures in rows of four. */
export function FaceGrid({ faces, isChosen, onTap, first, mark }: FaceGridProps) {
  const t = useText();
  return (
    <div className={GRID}>
      {first}
      {faces.map((face, index) => (
        <Choice
          key={face.id + face.avatarUrl}
          chosen={isChosen(face)}
          aria-label={t('mine_avatarNumber', { number: index + 1 })}
          onClick={() => onTap(face)}
          className="relative aspect-square rounded-2xl border-2 p-0.5"
        >
          <Picture
            source={face.avatarUrl}
            store="avatar"
            fit="cover"
            className="size-full rounded-xl"
          />
          {mark?.(face)}
        </Choice>
      ))}
    </div>
  );
}

export const FaceSkeleton = () => (
  <Skeleton className={`${GRID} p-4`}>
    {repeat(8, <SkeletonBlock className="aspect-square w-full rounded-2xl" />)}
  </Skeleton>
);
