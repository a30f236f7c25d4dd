import { Check } from 'lucide-react';
import { appLockSettings, noteActivity, setAutoLockTime } from '@/data/security/lock';
import { popBackTo } from '@/navigation';
import { useChoice } from '@/platform/storage';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { askLoginPassword } from '../lock/askLoginPassword';
import { LOCK_TIMES, lockTimeText } from '../lock/lockTimes';

async function choose(seconds: number) {
  if (!(await askLoginPassword())) return;
  // The new time counts from now.
  noteActivity();
  setAutoLockTime(seconds);
  popBackTo('/securityAppLock');
}

export function LockTimeScreen() {
  const t = useText();
  const chosen = useChoice(appLockSettings.autoLockTime);
  return (
    <PageFrame bar={<NavigationBar title={t('mine_secureLockAuto')} />}>
      <SettingsList>
        {LOCK_TIMES.map((seconds) => (
          <ListRow
            key={seconds}
            title={lockTimeText(seconds)}
            value={
              seconds === chosen && (
                <span role="img" aria-label={t('security_chosen')} className="text-accent">
                  <Icon icon={Check} size={18} />
                </span>
              )
            }
            arrow={false}
            onClick={() => choose(seconds)}
          />
        ))}
      </SettingsList>
    </PageFrame>
  );
}
