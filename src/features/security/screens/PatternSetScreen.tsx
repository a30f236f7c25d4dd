import { useState } from 'react';
import { noteActivity, type Pattern, setPattern } from '@/data/security/lock';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { GesturePad } from '@/ui-kit/GesturePad/GesturePad';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { showToast } from '@/ui-kit/Toast/showToast';
import { MIN_PATTERN_POINTS } from '../lock/minPatternPoints';
import { PatternPadLayout } from '../lock/PatternPadLayout';
import { PatternPreview } from '../lock/PatternPreview';

/**
 * Page for setting the pattern of the app lock. The user draws it twice, as a slip would lock them
 * out.
 */
export function PatternSetScreen() {
  const t = useText();
  const { close } = usePage();
  const [first, setFirst] = useState<Pattern | null>(null);
  const [drawn, setDrawn] = useState<Pattern>([]);
  const [problem, setProblem] = useState('');

  function rejectPattern(message: string) {
    setProblem(t(message));
    setFirst(null);
    return false;
  }
  async function submitPattern(points: Pattern): Promise<boolean> {
    if (points.length < MIN_PATTERN_POINTS) return rejectPattern('mine_secureSetGesturePwdError');
    if (!first) {
      setFirst(points);
      return true;
    }
    if (first.join() !== points.join()) return rejectPattern('mine_secureSetGesturePwdErrorTips');
    if (!(await setPattern(points))) return rejectPattern('common_unknownError');
    noteActivity();
    // Loads the code of the lock screen now, as the lock must also open without a network.
    void import('./LockScreen');
    showToast(t('security_lockOn'), 'success');
    close();
    return true;
  }

  return (
    <PageFrame bar={<NavigationBar title={t('mine_secureSetGesturePwd')} />}>
      <PatternPadLayout
        pad={
          <GesturePad
            label={t('mine_secureSetGesturePwd')}
            onDrawn={submitPattern}
            onChange={(points) => {
              setDrawn(points);
              setProblem('');
            }}
          />
        }
      >
        <PatternPreview points={drawn} isWrong={problem !== ''} />
        <p className="text-14">
          {t(first ? 'mine_secureSetGesturePwdTips1' : 'mine_secureSetGesturePwdTips')}
        </p>
        <p role="alert" className="min-h-5 text-12 text-danger">
          {problem}
        </p>
      </PatternPadLayout>
    </PageFrame>
  );
}
