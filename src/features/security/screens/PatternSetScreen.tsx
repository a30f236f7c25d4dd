import { useState } from 'react';
import { noteActivity, type Pattern, setPattern } from '@/data/security/lock';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { GesturePad } from '@/ui-kit/GesturePad/GesturePad';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { showToast } from '@/ui-kit/Toast/showToast';
import { FEWEST_POINTS } from '../lock/fewestPoints';
import { PadLayout } from '../lock/PadLayout';
import { PatternPreview } from '../lock/PatternPreview';

/** The pattern is drawn twice: nobody should be locked out by a slip. */
export function PatternSetScreen() {
  const t = useText();
  const { close } = usePage();
  const [first, setFirst] = useState<Pattern | null>(null);
  const [drawn, setDrawn] = useState<Pattern>([]);
  const [problem, setProblem] = useState('');

  function refuse(message: string) {
    setProblem(t(message));
    setFirst(null);
    return false;
  }
  async function take(points: Pattern): Promise<boolean> {
    if (points.length < FEWEST_POINTS) return refuse('mine_secureSetGesturePwdError');
    if (!first) {
      setFirst(points);
      return true;
    }
    if (first.join() !== points.join()) return refuse('mine_secureSetGesturePwdErrorTips');
    if (!(await setPattern(points))) return refuse('common_unknownError');
    noteActivity();
    // The lock must open without a network too.
    void import('./LockScreen');
    showToast(t('security_lockOn'), 'success');
    close();
    return true;
  }

  return (
    <PageFrame bar={<NavigationBar title={t('mine_secureSetGesturePwd')} />}>
      <PadLayout
        pad={
          <GesturePad
            label={t('mine_secureSetGesturePwd')}
            onDrawn={take}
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
      </PadLayout>
    </PageFrame>
  );
}
