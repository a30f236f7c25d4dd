import { appLockSettings, removePattern } from '@/data/security/lock';
import { push } from '@/navigation';
import { useStoredSetting } from '@/platform/storage';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { lockTimeText } from '../lock/lockTimes';
import { verifyLoginPassword } from '../lock/verifyLoginPassword';

/**
 * Turns the lock on or off after the user has entered the login password. To turn it on, the user
 * must also set a pattern.
 */
async function switchAppLock(on: boolean) {
  if (!(await verifyLoginPassword())) return;
  if (on) void push('/securityGesturePwdSet', { isProven: true });
  else removePattern();
}

export function AppLockScreen() {
  const t = useText();
  const isOn = useStoredSetting(appLockSettings.isGesturePwdOpen);
  const seconds = useStoredSetting(appLockSettings.autoLockTime);
  return (
    <PageFrame bar={<NavigationBar title={t('mine_secureAppLock')} />}>
      <SettingsGroup note={t('security_lockTips')}>
        <SwitchRow
          title={t('mine_secureGesturePassword')}
          checked={isOn}
          onChange={switchAppLock}
        />
        <ListRow
          title={t('mine_secureLockAuto')}
          value={lockTimeText(seconds)}
          onClick={() => push('/securityAppLockSelectTime')}
        />
      </SettingsGroup>
    </PageFrame>
  );
}
