import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { PhotoTiles } from '@/ui-kit/PhotoTiles/PhotoTiles';
import { TextArea } from '@/ui-kit/TextArea/TextArea';
import { TextField } from '@/ui-kit/TextField/TextField';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';

const MAX_NAME_LENGTH = 20;
const MAX_INTRO_LENGTH = 200;

export function isValidNickName(text: string): boolean {
  const { length } = text.trim();
  return length > 0 && length <= MAX_NAME_LENGTH;
}

interface ProfileFieldsProps {
  readonly nickName: string;
  readonly intro: string;
  /** URL of the picture; null if there is none. */
  readonly avatar: string | null;
  readonly onChange: (change: { readonly nickName?: string; readonly intro?: string }) => void;
  readonly onAddAvatar: () => void;
  readonly onRemoveAvatar: () => void;
  /**
   * Whether an empty name is shown as an error. False in a new application until the user has typed
   * something.
   */
  readonly showsEmptyNameError: boolean;
}

/** Form fields for the public profile of a lead trader. */
export function ProfileFields({
  nickName,
  intro,
  avatar,
  onChange,
  onAddAvatar,
  onRemoveAvatar,
  showsEmptyNameError,
}: ProfileFieldsProps) {
  const t = useText();
  const isInvalid = !isValidNickName(nickName) && (showsEmptyNameError || nickName !== '');
  return (
    <div className="space-y-4">
      <TextField
        label={t('mine_nickname')}
        placeholder={t('trade_maxNickInputTips', { max: MAX_NAME_LENGTH })}
        maxLength={MAX_NAME_LENGTH}
        value={nickName}
        onChange={(text) => onChange({ nickName: text })}
        error={isInvalid ? t('trade_maxInputTips', { max: MAX_NAME_LENGTH }) : undefined}
      />
      <TextArea
        label={t('trade_introduction')}
        placeholder={t('trade_maxIntroInputTips', { max: MAX_INTRO_LENGTH })}
        maxLength={MAX_INTRO_LENGTH}
        minLines={4}
        maxLines={8}
        value={intro}
        onChange={(text) => onChange({ intro: text })}
      />
      <PhotoSection title={t('mine_avatar')}>
        <PhotoTiles
          photos={avatar === null ? [] : [avatar]}
          maxPhotos={1}
          addLabel={t('mine_avatar')}
          onAdd={onAddAvatar}
          onRemove={onRemoveAvatar}
        />
      </PhotoSection>
    </div>
  );
}

/** Section for photos, with a note about the allowed formats and sizes. */
export function PhotoSection({
  title,
  children,
}: {
  readonly title: string;
  readonly children: ReactNode;
}) {
  const t = useText();
  return (
    <TitledSection title={title}>
      <div className="pt-2">{children}</div>
      <p className="mt-2 text-11 text-tertiary">{t('trade_supportImagesTips')}</p>
    </TitledSection>
  );
}
