import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { Picture } from '@/ui-kit/Picture/Picture';
import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import type { AvatarPicture } from '../queries';

const GRID = 'grid grid-cols-4 gap-3';

interface FaceGridProps {
  readonly faces: readonly AvatarPicture[];
  readonly isChosen: (face: AvatarPicture) => boolean;
  readonly onTap: (face: AvatarPicture) => void;
  /** First cell of the grid, before the pictures. */
  readonly first?: ReactNode;
  /** Renders a badge on top of a picture. */
  readonly mark?: (face: AvatarPicture) => ReactNode;
}

/** Avatar pictures to choose from, four in a row. */
export function AvatarGrid({ faces, isChosen, onTap, first, mark }: FaceGridProps) {
  const t = useText();
  return (
    <div className={GRID}>
      {first}
      {faces.map((face, index) => (
        <ChoiceButton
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
        </ChoiceButton>
      ))}
    </div>
  );
}

export const AvatarGridSkeleton = () => (
  <Skeleton className={`${GRID} p-4`}>
    {repeat(8, <SkeletonBlock className="aspect-square w-full rounded-2xl" />)}
  </Skeleton>
);
