import { useQueryClient } from '@tanstack/react-query';
import { Circle, CircleCheck, Plus, TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { refreshSignedInUser } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { sendAndShowOutcome } from '@/views/sending';
import { deleteAvatarsAction } from '../profileActions';
import { type AvatarPicture, avatarsQuery } from '../queries';
import { AvatarGrid } from './AvatarGrid';
import { uploadOwnAvatar } from './uploadOwnAvatar';

/** Maximum number of uploaded avatars that the exchange stores for a user. */
const MAX_AVATARS = 10;

interface OwnAvatarsProps {
  readonly avatars: readonly AvatarPicture[];
  readonly isSelected: (avatar: AvatarPicture) => boolean;
  readonly onChoose: (avatar: AvatarPicture) => void;
  readonly isDeleting: boolean;
  readonly onDeletingEnd: () => void;
}

const confirmDeletion = () =>
  confirm({
    message: l10nTranslate('mine_userDeleteAvatar'),
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
  });

/** The user's uploaded avatars. They can select one, upload another, or delete some. */
export function OwnAvatars({
  avatars,
  isSelected,
  onChoose,
  isDeleting,
  onDeletingEnd,
}: OwnAvatarsProps) {
  const t = useText();
  const client = useQueryClient();
  /** URLs of the pictures selected for deletion. */
  const [marked, setMarked] = useState<readonly string[]>([]);
  const isMarked = ({ avatarUrl }: AvatarPicture) => marked.includes(avatarUrl);
  const toDelete = avatars.filter(isMarked);
  const toggle = ({ avatarUrl }: AvatarPicture) =>
    setMarked(
      marked.includes(avatarUrl)
        ? marked.filter((url) => url !== avatarUrl)
        : [...marked, avatarUrl],
    );

  const reload = () => client.invalidateQueries(avatarsQuery);

  const add = async () => {
    await uploadOwnAvatar(avatars);
    void reload();
  };
  const removeMarked = async () => {
    if (!(await confirmDeletion())) return;
    const outcome = await sendAndShowOutcome(deleteAvatarsAction(toDelete), {
      placed: t('mine_userDeleteAvatarSuccess'),
      onRefused: (_refusal, { showMessage }) =>
        showMessage(t('mine_userDeleteAvatarFailed'), 'warning'),
    });
    void reload();
    if (outcome?.kind !== 'placed') return;
    setMarked([]);
    // The current avatar may have been deleted, too.
    void refreshSignedInUser();
  };
  const endDeleting = () => {
    setMarked([]);
    onDeletingEnd();
  };

  return (
    <div className="flex min-h-full flex-col">
      <div className="flex-1 p-4">
        <AvatarGrid
          avatars={avatars}
          isSelected={isDeleting ? isMarked : isSelected}
          onTap={isDeleting ? toggle : onChoose}
          first={
            avatars.length < MAX_AVATARS && (
              <PressableSurface
                aria-label={t('mine_userUploadAvatar')}
                onClick={add}
                className="grid aspect-square place-items-center rounded-2xl bg-fill text-secondary"
              >
                <Icon icon={Plus} size={28} />
              </PressableSurface>
            )
          }
          badge={(avatar) =>
            isDeleting && (
              <span className="absolute end-1.5 top-1.5 grid rounded-full bg-page text-primary">
                <Icon icon={isMarked(avatar) ? CircleCheck : Circle} size={18} />
              </span>
            )
          }
        />
      </div>
      {isDeleting && (
        <div className="sticky bottom-0 bg-page px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
          <TwoButtonBar
            secondary={{ label: t('mine_cancel'), onClick: endDeleting }}
            primary={{
              label: t('mine_confirm'),
              onClick: toDelete.length > 0 ? removeMarked : undefined,
            }}
          />
        </div>
      )}
    </div>
  );
}
