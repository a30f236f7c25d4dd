import { useEffect, useState } from 'react';
import { canOpenAppSettings, openNotificationSettings } from '@/platform/appSettings';
import { canShowNotifications } from '@/platform/push';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

/**
 * Returns whether the phone allows notifications, or null if that is unknown. Checks again when the
 * user returns to the app, possibly from the phone's settings.
 */
function useMayNotify(): boolean | null {
  const [isAllowed, setAllowed] = useState<boolean | null>(null);
  useEffect(() => {
    const check = () => void canShowNotifications().then(setAllowed);
    check();
    document.addEventListener('visibilitychange', check);
    return () => document.removeEventListener('visibilitychange', check);
  }, []);
  return isAllowed;
}

const ignoreChange = () => {};

/**
 * Notifications can be turned off only in the phone's settings. The exchange always sends all
 * kinds, so the switches are on and disabled.
 */
export function NotificationsScreen() {
  const t = useText();
  const isOn = useMayNotify();
  return (
    <PageFrame bar={<NavigationBar title={t('mine_settingsNotificationManagement')} />}>
      <SettingsGroup title={t('mine_pushSetting')} note={t('mine_updateInSetting')}>
        <ListRow
          title={t('mine_push')}
          value={isOn === null ? '--' : t(isOn ? 'mine_open' : 'mine_close')}
          onClick={canOpenAppSettings() ? openNotificationSettings : undefined}
        />
      </SettingsGroup>
      <SettingsGroup>
        <SwitchRow
          title={t('mine_positionNotices')}
          description={t('mine_positionNoticesAbout')}
          checked
          onChange={ignoreChange}
          disabled
        />
        <SwitchRow
          title={t('mine_otherNotices')}
          description={t('mine_otherNoticesAbout')}
          checked
          onChange={ignoreChange}
          disabled
        />
      </SettingsGroup>
    </PageFrame>
  );
}
