import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { usePage } from '@/navigation';
import { refreshSignedInUser } from '@/session';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { sendAndShowOutcome } from '@/views/sending';
import { AvatarGrid, AvatarGridSkeleton } from '../avatar/AvatarGrid';
import { OwnAvatars } from '../avatar/OwnAvatars';
import { TextButton } from '../avatar/TextButton';
import { chooseAvatarAction } from '../profileActions';
import { type AvatarPicture, avatarsQuery } from '../queries';

/** Lets the user choose an avatar: one of the exchange's, or one that they have uploaded. */
export function AvatarScreen() {
  const t = useText();
  const { close } = usePage();
  const avatars = useQuery(avatarsQuery);
  const [tab, setTab] = useState<'default' | 'own'>('default');
  const [selectedUrl, setSelectedUrl] = useState('');
  const [isDeleting, setDeleting] = useState(false);

  const save = async () => {
    const outcome = await sendAndShowOutcome(chooseAvatarAction(selectedUrl), {
      placed: t('mine_userAvatarChangeSuccess'),
      onRefused: (_refusal, { showMessage }) =>
        showMessage(t('mine_userUploadAvatarFailed'), 'warning'),
    });
    if (outcome?.kind !== 'placed') return;
    void refreshSignedInUser();
    close();
  };
  const beginDeleting = () => {
    setDeleting(true);
    setSelectedUrl('');
  };

  const isSelected = ({ avatarUrl }: AvatarPicture) => avatarUrl === selectedUrl;
  const choose = ({ avatarUrl }: AvatarPicture) => setSelectedUrl(avatarUrl);
  const canDelete = (avatars.data?.customAvatars.length ?? 0) > 0;
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={t('mine_userEditAvatar')}
          trailing={
            <TextButton
              label={t('mine_dwAddressTagConfirm')}
              onClick={selectedUrl ? save : undefined}
            />
          }
        />
      }
    >
      <Tabs
        tabs={[
          { value: 'default', label: t('mine_userDefaultAvatar') },
          { value: 'own', label: t('mine_userCustomAvatar') },
        ]}
        value={tab}
        onChange={setTab}
      >
        <div className="flex items-center justify-between pe-2">
          <TabBar size="small" />
          {tab === 'own' && !isDeleting && (
            <TextButton
              label={t('mine_dwAddressTagDeleteAll')}
              onClick={canDelete ? beginDeleting : undefined}
            />
          )}
        </div>
        <TabPages>
          {(page) => (
            <div className="page-scroller h-full overflow-y-auto">
              <LoadState
                of={avatars}
                isEmpty={({ defaultAvatars }) => page === 'default' && defaultAvatars.length === 0}
                loading={<AvatarGridSkeleton />}
              >
                {({ defaultAvatars, customAvatars }) =>
                  page === 'default' ? (
                    <div className="p-4">
                      <AvatarGrid avatars={defaultAvatars} isSelected={isSelected} onTap={choose} />
                    </div>
                  ) : (
                    <OwnAvatars
                      avatars={customAvatars}
                      isSelected={isSelected}
                      onChoose={choose}
                      isDeleting={isDeleting}
                      onDeletingEnd={() => setDeleting(false)}
                    />
                  )
                }
              </LoadState>
            </div>
          )}
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
