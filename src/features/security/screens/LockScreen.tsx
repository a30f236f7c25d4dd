import { TriangleAlert } from 'lucide-react';
import { useEffect, useEffectEvent, useState } from 'react';
import {
  fitsPattern,
  leaveForNewSignIn,
  type Pattern,
  patternAttempts,
} from '@/data/security/lock';
import { type PageArguments, unlockPages } from '@/navigation';
import { savedAccounts, switchTo, useUser } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { GesturePad } from '@/ui-kit/GesturePad/GesturePad';
import { Icon } from '@/ui-kit/Icon';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { FEWEST_POINTS } from '../lock/fewestPoints';
import { PadLayout } from '../lock/PadLayout';

/** The only way on after too many wrong patterns; it is offered until it has led on. */
async function offerPassword() {
  let message = 'mine_secureOtherMethodLoginError';
  while (patternAttempts.left() === 0) {
    await confirm({
      image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
      message: l10nTranslate(message),
      confirmText: l10nTranslate('mine_securePasswordLogin'),
      closesOnTapOutside: false,
      closesOnBack: false,
      // What opens on a page waits below the lock.
      aboveAllPages: true,
    });
    // Another tab may have led the user away meanwhile.
    if (patternAttempts.left() > 0) return;
    if (!(await leaveForNewSignIn().finally(showLoading({ coversLock: true }))))
      message = 'common_loadError';
  }
}

/** Lies over the whole app until the pattern is drawn. Nothing else takes it away. */
export function LockScreen({ cameFrom }: PageArguments<'/securityAppLockVerify'>) {
  const t = useText();
  const user = useUser();
  const [last] = useState(() => savedAccounts().find(({ uid }) => uid === cameFrom));
  const [problem, setProblem] = useState('');

  const begin = useEffectEvent(() => {
    if (patternAttempts.left() === 0) void offerPassword();
  });
  useEffect(() => begin(), []);

  async function open(points: Pattern): Promise<boolean> {
    const isLongEnough = points.length >= FEWEST_POINTS;
    if (isLongEnough && (await patternAttempts.areLeft()) && (await fitsPattern(points))) {
      void patternAttempts.restore();
      unlockPages();
      return true;
    }
    const left = await patternAttempts.countWrong();
    const mistake = isLongEnough
      ? 'mine_secureGesturePasswordError'
      : 'mine_secureSetGesturePwdError';
    setProblem(`${t(mistake)} ${t('security_attemptsLeft', { count: left })}`);
    if (left === 0) void offerPassword();
    return false;
  }

  return (
    <PageFrame>
      <PadLayout
        pad={
          <GesturePad
            label={t('mine_secureGesturePassword')}
            onDrawn={open}
            onChange={(points) => points.length > 0 && setProblem('')}
          />
        }
      >
        <Avatar source={user?.avatarUrl || user?.avatar} size={64} />
        <h1 className="wrap-anywhere font-medium text-16">{user?.nickName}</h1>
        <p role="alert" className="min-h-5 text-12 text-danger">
          {problem}
        </p>
        {last && (
          <Button
            kind="outlined"
            size="small"
            fit="loose"
            label={t('security_backToAccount', { name: last.name || last.uid })}
            onClick={() => switchTo(last.uid)}
          />
        )}
      </PadLayout>
    </PageFrame>
  );
}
