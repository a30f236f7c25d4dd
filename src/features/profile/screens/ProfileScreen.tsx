import { useQuery, useQueryClient } from '@tanstack/react-query';
import { Eye, EyeOff } from 'lucide-react';
import { push, SharedElement } from '@/navigation';
import { failureMessageOf, responseIsSuccess, useReloadVisibleData } from '@/net/http';
import { startSignOut, useUser } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Button } from '@/ui-kit/Button/Button';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { showToast } from '@/ui-kit/Toast/showToast';
import { CopyableText } from '../details/CopyableText';
import { contactDetailsQuery, fetchContactDetails } from '../queries';

/** The user's avatar, nickname, UID and contact details, and the button to sign out. */
export function ProfileScreen() {
  const t = useText();
  const user = useUser();
  const name = user?.nickName || user?.userAccount || '';
  const uid = user?.id ?? '';
  return (
    <PageFrame
      onRefresh={useReloadVisibleData()}
      bar={<NavigationBar title={t('mine_userProfile')} />}
      footer={<Button kind="tonal" label={t('mine_logout')} onClick={startSignOut} />}
    >
      <SettingsGroup>
        <ListRow
          title={t('mine_avatar')}
          value={
            <SharedElement name={`avatar_${uid}`}>
              <Avatar source={user?.avatarUrl} name={name} />
            </SharedElement>
          }
          onClick={() => push('/userAvatar')}
        />
        <ListRow title={t('mine_nickname')} value={name} onClick={() => push('/userNickEdit')} />
        <ListRow
          title="UID"
          value={<CopyableText text={uid} />}
          arrow={false}
          onClick={() => copyAndConfirm(uid)}
        />
        <ContactRow />
      </SettingsGroup>
    </PageFrame>
  );
}

/** The user's email address or phone number, masked until they tap the eye. */
function ContactRow() {
  const t = useText();
  const client = useQueryClient();
  const { data: contact } = useQuery(contactDetailsQuery);
  const isMasked = !contact || contact.showInfo === 1;
  /**
   * Switches between masked and full details. If they couldn't be loaded before, loads them masked.
   */
  const toggleMask = async () => {
    const response = await blockPageWhile(fetchContactDetails(!contact || !isMasked));
    if (responseIsSuccess(response) && response.data) {
      client.setQueryData(contactDetailsQuery.queryKey, response.data);
    } else showToast(failureMessageOf(response, t('common_loadError')), 'warning');
  };
  return (
    <ListRow
      title={t('mine_registerInfo')}
      value={contact ? contact.email || contact.mobileNumber || '' : '--'}
      action={
        <IconButton
          icon={isMasked ? EyeOff : Eye}
          size="small"
          label={t(isMasked ? 'mine_showContact' : 'mine_hideContact')}
          onClick={contact?.showInfo === null ? undefined : toggleMask}
        />
      }
    />
  );
}
