import { CircleAlert } from 'lucide-react';
import {
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { tick } from '@/platform/haptics';
import { useText } from '@/texts';
import { BarLoadingIndicator } from '../BarLoadingIndicator/BarLoadingIndicator';
import { Icon } from '../Icon';
import { listenForPulls, PULL_DISTANCE } from './listenForPulls';

/** Shorter than this, a refresh is not seen to have happened. */
const SHORTEST_MS = 500;
const FAILURE_MS = 1_000;

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));

export interface RefreshHandle {
  /** As if the user had pulled: after a change of the filter, for one. */
  refresh: () => Promise<void>;
}

interface PullToRefreshProps {
  /** Failed when it answers `false` or throws. */
  onRefresh: () => Promise<unknown>;
  children: ReactNode;
  ref?: Ref<RefreshHandle> | undefined;
}

/** A scroller that fills what is left of a column, and reloads when it is drawn down at its top. */
export function PullToRefresh({ onRefresh, children, ref }: PullToRefreshProps) {
  const t = useText();
  const scroller = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const sign = useRef<HTMLDivElement>(null);
  const drawn = useRef(0);
  const running = useRef<Promise<void>>(null);
  const [phase, setPhase] = useState<'rest' | 'refreshing' | 'failed'>('rest');

  const drawDown = (distance: number, followsFinger = false) => {
    const style = content.current?.style;
    if (!style) return;
    style.transition = followsFinger ? 'none' : '';
    style.translate = distance ? `0 ${distance}px` : '';
    // On the content, the browser would work out the style of every row anew.
    sign.current?.style.setProperty('--pull', String(distance / PULL_DISTANCE));
    drawn.current = distance;
  };
  const run = async () => {
    drawDown(PULL_DISTANCE);
    setPhase('refreshing');
    const refreshed = onRefresh().then(
      (answer) => answer !== false,
      () => false,
    );
    const [isDone] = await Promise.all([refreshed, wait(SHORTEST_MS)]);
    if (!isDone) {
      setPhase('failed');
      await wait(FAILURE_MS);
    }
    running.current = null;
    drawDown(0);
    setPhase('rest');
  };
  const refresh = () => {
    running.current ??= run();
    return running.current;
  };
  useImperativeHandle(ref, () => ({
    refresh: () => {
      scroller.current?.scrollTo({ top: 0 });
      return refresh();
    },
  }));

  const pull = useEffectEvent((distance: number) => {
    if (running.current) return;
    if (drawn.current < PULL_DISTANCE && distance >= PULL_DISTANCE) tick();
    drawDown(distance, true);
  });
  const release = useEffectEvent((distance: number) => {
    if (running.current) return;
    if (distance >= PULL_DISTANCE) void refresh();
    else drawDown(0);
  });
  useEffect(() => {
    const element = scroller.current;
    return element
      ? listenForPulls(element, {
          onPull: (distance) => pull(distance),
          onRelease: (distance) => release(distance),
        })
      : undefined;
  }, []);

  return (
    <div
      ref={scroller}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: a list of mere records holds nothing else that the keyboard could scroll it by
      tabIndex={0}
      // A sheet around it would follow the finger, too.
      data-base-ui-swipe-ignore=""
      className="page-scroller pull-scroller"
    >
      <div ref={content} className="pull-content">
        <div ref={sign} role="status" className="pull-sign">
          {phase === 'failed' ? (
            <>
              <Icon icon={CircleAlert} size={16} />
              {t('common_networkError')}
            </>
          ) : (
            <BarLoadingIndicator size={24} className={phase === 'rest' ? 'pull-waiting' : ''} />
          )}
          {phase === 'refreshing' && <span className="sr-only">{t('kit_loading')}</span>}
        </div>
        {children}
      </div>
    </div>
  );
}
