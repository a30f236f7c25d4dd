import { useEffect, useState } from 'react';
import { canOpenAppSettings, openNotificationSettings } from '@/platform/appSettings';
import { mayNotify } from '@/platform/push';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

/** Asked again whenever the user comes back, perhaps from the phone's settings. */
function useMayNotify(): boolean | null {
  const [answer, setAnswer] = useState<boolean | null>(null);
  useEffect(() => {
    const ask = () => void mayNotify().then(setAnswer);
    ask();
    document.addEventListener('visibilitychange', ask);
    return () => document.removeEventListener('visibilitychange', ask);
  }, []);
  return answer;
}

const stays = () => {};

/** The phone decides whether there are notifications at all; what they tell of is always sent. */
export function NotificationsScreen() {
  const t = useText();
  const isOn = useMayNotify();
  return (
    <PageFrame bar={<NavigationBar title={t('mine_settingsNotificationManagement')} />}>
      <SettingsList title={t('mine_pushSetting')} note={t('mine_updateInSetting')}>
        <ListRow
          title={t('mine_push')}
          value={isOn === null ? '--' : t(isOn ? 'mine_open' : 'mine_close')}
          onClick={canOpenAppSettings() ? openNotificationSettings : undefined}
        />
      </SettingsList>
      <SettingsList>
        <SwitchRow
          title={t('mine_positionNotices')}
          description={t('mine_positionNoticesAbout')}
          checked
          onChange={stays}
          disabled
        />
        <SwitchRow
          title={t('mine_otherNotices')}
          description={t('mine_otherNoticesAbout')}
          checked
          onChange={stays}
          disabled
        />
      </SettingsList>
    </PageFrame>
  );
}
