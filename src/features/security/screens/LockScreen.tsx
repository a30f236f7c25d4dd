import { TriangleAlert } from 'lucide-react';
import { useEffect, useEffectEvent, useState } from 'react';
import {
  isCorrectPattern,
  type Pattern,
  patternAttempts,
  removeAccountsAndSignIn,
} from '@/data/security/lock';
import { closeLockScreen, type ScreenProps } from '@/navigation';
import { savedAccounts, switchTo, useUser } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { GesturePad } from '@/ui-kit/GesturePad/GesturePad';
import { Icon } from '@/ui-kit/Icon';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { MIN_PATTERN_POINTS } from '../lock/minPatternPoints';
import { PatternPadLayout } from '../lock/PatternPadLayout';

/**
 * Offers to sign in with the password, the only way out after too many wrong patterns. Repeats that
 * until it has worked.
 */
async function offerPassword() {
  let message = 'mine_secureOtherMethodLoginError';
  while (patternAttempts.remaining() === 0) {
    await confirm({
      image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
      message: l10nTranslate(message),
      confirmText: l10nTranslate('mine_securePasswordLogin'),
      closesOnTapOutside: false,
      closesOnBack: false,
      // Otherwise the dialog would open behind the lock screen.
      aboveAllPages: true,
    });
    // The user may have confirmed this dialog in another tab, which resets the attempts.
    if (patternAttempts.remaining() > 0) return;
    if (!(await removeAccountsAndSignIn().finally(showLoading({ coversLock: true }))))
      message = 'common_loadError';
  }
}

/**
 * Covers the whole app until the user draws the right pattern. Links and back gestures don't close
 * it.
 */
export function LockScreen({ cameFrom }: ScreenProps<'/securityAppLockVerify'>) {
  const t = useText();
  const user = useUser();
  const [previousAccount] = useState(() => savedAccounts().find(({ uid }) => uid === cameFrom));
  const [problem, setProblem] = useState('');

  const offerPasswordIfNeeded = useEffectEvent(() => {
    if (patternAttempts.remaining() === 0) void offerPassword();
  });
  useEffect(() => offerPasswordIfNeeded(), []);

  async function unlock(points: Pattern): Promise<boolean> {
    const isLongEnough = points.length >= MIN_PATTERN_POINTS;
    if (
      isLongEnough &&
      (await patternAttempts.hasRemaining()) &&
      (await isCorrectPattern(points))
    ) {
      void patternAttempts.reset();
      closeLockScreen();
      return true;
    }
    const remaining = await patternAttempts.countWrongAttempt();
    const errorKey = isLongEnough
      ? 'mine_secureGesturePasswordError'
      : 'mine_secureSetGesturePwdError';
    setProblem(`${t(errorKey)} ${t('security_attemptsLeft', { count: remaining })}`);
    if (remaining === 0) void offerPassword();
    return false;
  }

  return (
    <PageFrame>
      <PatternPadLayout
        pad={
          <GesturePad
            label={t('mine_secureGesturePassword')}
            onDrawn={unlock}
            onChange={(points) => points.length > 0 && setProblem('')}
          />
        }
      >
        <Avatar source={user?.avatarUrl || user?.avatar} size={64} />
        <h1 className="wrap-anywhere font-medium text-16">{user?.nickName}</h1>
        <p role="alert" className="min-h-5 text-12 text-danger">
          {problem}
        </p>
        {previousAccount && (
          <Button
            kind="outlined"
            size="small"
            fit="loose"
            label={t('security_backToAccount', {
              name: previousAccount.name || previousAccount.uid,
            })}
            onClick={() => switchTo(previousAccount.uid)}
          />
        )}
      </PatternPadLayout>
    </PageFrame>
  );
}
