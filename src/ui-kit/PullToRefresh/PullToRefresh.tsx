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
import { vibrateBriefly } from '@/platform/haptics';
import { useText } from '@/texts';
import { BarLoadingIndicator } from '../BarLoadingIndicator/BarLoadingIndicator';
import { Icon } from '../Icon';
import { listenForPulls, PULL_DISTANCE } from './listenForPulls';

/** Minimum duration of a refresh. A shorter one would go unnoticed. */
const MIN_REFRESH_MS = 500;
const FAILURE_DISPLAY_MS = 1_000;

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));

export interface RefreshHandle {
  /**
   * Scrolls to the top and refreshes as if the user had pulled, for example after a change of the
   * filter.
   */
  refresh: () => Promise<void>;
}

interface PullToRefreshProps {
  /** The refresh counts as failed if this resolves to `false` or rejects. */
  onRefresh: () => Promise<unknown>;
  children: ReactNode;
  ref?: Ref<RefreshHandle> | undefined;
}

/**
 * Scroll container that reloads when the user pulls it down at its top. In a column, it fills the
 * remaining height.
 */
export function PullToRefresh({ onRefresh, children, ref }: PullToRefreshProps) {
  const t = useText();
  const scroller = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const indicator = useRef<HTMLDivElement>(null);
  const pulledDistance = useRef(0);
  const running = useRef<Promise<void>>(null);
  const [phase, setPhase] = useState<'rest' | 'refreshing' | 'failed'>('rest');

  const moveContent = (distance: number, { followsFinger = false } = {}) => {
    const style = content.current?.style;
    if (!style) return;
    style.transition = followsFinger ? 'none' : '';
    style.translate = distance ? `0 ${distance}px` : '';
    // Set on the indicator only: on `content`, the browser would recalculate the styles of all
    // rows.
    indicator.current?.style.setProperty('--pull', String(distance / PULL_DISTANCE));
    pulledDistance.current = distance;
  };
  const run = async () => {
    moveContent(PULL_DISTANCE);
    setPhase('refreshing');
    const refreshed = (async () => (await onRefresh()) !== false)().catch(() => false);
    const [hasSucceeded] = await Promise.all([refreshed, wait(MIN_REFRESH_MS)]);
    if (!hasSucceeded) {
      setPhase('failed');
      await wait(FAILURE_DISPLAY_MS);
    }
    running.current = null;
    moveContent(0);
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
    if (pulledDistance.current < PULL_DISTANCE && distance >= PULL_DISTANCE) vibrateBriefly();
    moveContent(distance, { followsFinger: true });
  });
  const release = useEffectEvent((distance: number) => {
    if (running.current) return;
    if (distance >= PULL_DISTANCE) void refresh();
    else moveContent(0);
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
      // biome-ignore lint/a11y/noNoninteractiveTabindex: lets the keyboard scroll a text-only list
      tabIndex={0}
      // Otherwise a pull would also drag the sheet that contains the list.
      data-base-ui-swipe-ignore=""
      className="page-scroller pull-scroller"
    >
      <div ref={content} className="pull-content">
        <div ref={indicator} role="status" className="pull-indicator">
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
