import { Check } from 'lucide-react';
import { appLockSettings, noteActivity, setAutoLockTime } from '@/data/security/lock';
import { popBackTo } from '@/navigation';
import { useStoredSetting } from '@/platform/storage';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { AUTO_LOCK_SECONDS, lockTimeText } from '../lock/lockTimes';
import { verifyLoginPassword } from '../lock/verifyLoginPassword';

async function changeLockTime(seconds: number) {
  if (!(await verifyLoginPassword())) return;
  // Restarts the idle time, so that the new limit counts from now.
  noteActivity();
  setAutoLockTime(seconds);
  popBackTo('/securityAppLock');
}

export function LockTimeScreen() {
  const t = useText();
  const selected = useStoredSetting(appLockSettings.autoLockTime);
  return (
    <PageFrame bar={<NavigationBar title={t('mine_secureLockAuto')} />}>
      <SettingsGroup>
        {AUTO_LOCK_SECONDS.map((seconds) => (
          <ListRow
            key={seconds}
            title={lockTimeText(seconds)}
            value={
              seconds === selected && (
                <span role="img" aria-label={t('security_chosen')} className="text-accent">
                  <Icon icon={Check} size={18} />
                </span>
              )
            }
            arrow={false}
            onClick={() => changeLockTime(seconds)}
          />
        ))}
      </SettingsGroup>
    </PageFrame>
  );
}
