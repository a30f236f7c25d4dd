import { useQuery, useQueryClient } from '@tanstack/react-query';
import { Eye, EyeOff } from 'lucide-react';
import { Gliding, push } from '@/navigation';
import { reasonOf, responseIsSuccess, useReloadShown } from '@/net/http';
import { startSignOut, useUser } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Button } from '@/ui-kit/Button/Button';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { showToast } from '@/ui-kit/Toast/showToast';
import { CopyMark } from '../details/CopyMark';
import { contactQuery, fetchContact } from '../queries';

/** Name and picture as others see them, and what only the user does. */
export function ProfileScreen() {
  const t = useText();
  const user = useUser();
  const name = user?.nickName || user?.userAccount || '';
  const uid = user?.id ?? '';
  return (
    <PageFrame
      onRefresh={useReloadShown()}
      bar={<NavigationBar title={t('mine_userProfile')} />}
      footer={<Button kind="tonal" label={t('mine_logout')} onClick={startSignOut} />}
    >
      <SettingsList>
        <ListRow
          title={t('mine_avatar')}
          value={
            <Gliding name={`avatar_${uid}`}>
              <Avatar source={user?.avatarUrl} name={name} />
            </Gliding>
          }
          onClick={() => push('/userAvatar')}
        />
        <ListRow title={t('mine_nickname')} value={name} onClick={() => push('/userNickEdit')} />
        <ListRow
          title="UID"
          value={<CopyMark text={uid} />}
          arrow={false}
          onClick={() => copyAndConfirm(uid)}
        />
        <ContactRow />
      </SettingsList>
    </PageFrame>
  );
}

/** Masked until the user wants to see it. */
function ContactRow() {
  const t = useText();
  const client = useQueryClient();
  const { data: contact } = useQuery(contactQuery);
  const isMasked = !contact || contact.showInfo === 1;
  /** What couldn't be loaded is asked for again, masked. */
  const change = async () => {
    const answer = await whileLoading(fetchContact(!contact || !isMasked));
    if (responseIsSuccess(answer) && answer.data) {
      client.setQueryData(contactQuery.queryKey, answer.data);
    } else showToast(reasonOf(answer, t('common_loadError')), 'warning');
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
          onClick={contact?.showInfo === null ? undefined : change}
        />
      }
    />
  );
}
