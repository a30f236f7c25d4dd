import { appLockSettings, removePattern } from '@/data/security/lock';
import { push } from '@/navigation';
import { useChoice } from '@/platform/storage';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { askLoginPassword } from '../lock/askLoginPassword';
import { lockTimeText } from '../lock/lockTimes';

/** It stays as it is until the password was right, and off until there is a pattern. */
async function turn(on: boolean) {
  if (!(await askLoginPassword())) return;
  if (on) void push('/securityGesturePwdSet', { isProven: true });
  else removePattern();
}

export function AppLockScreen() {
  const t = useText();
  const isOn = useChoice(appLockSettings.isGesturePwdOpen);
  const seconds = useChoice(appLockSettings.autoLockTime);
  return (
    <PageFrame bar={<NavigationBar title={t('mine_secureAppLock')} />}>
      <SettingsList note={t('security_lockTips')}>
        <SwitchRow title={t('mine_secureGesturePassword')} checked={isOn} onChange={turn} />
        <ListRow
          title={t('mine_secureLockAuto')}
          value={lockTimeText(seconds)}
          onClick={() => push('/securityAppLockSelectTime')}
        />
      </SettingsList>
    </PageFrame>
  );
}
