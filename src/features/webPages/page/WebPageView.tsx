/*
 * Draws the web page held by a WebPage object: a navigation bar, a progress line, an optional
 * notice and then either the page itself or a failure screen. The view keeps no state of its own.
 * It subscribes to the store in `page.shown` and sends the user's actions back through
 * `page.reload()` and `page.goBack()`, whose effects return as new store values. The bar, the
 * notice and the failure screen share one reload, so they can't drift apart.
 */
import { CircleAlert, RotateCw } from 'lucide-react';
import { useStore } from 'zustand';
import { isNativeShell } from '@/platform/shell';
import type { PageFailure } from '@/platform/webPage';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { StateView } from '@/ui-kit/EmptyState/EmptyState';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ProgressLine } from '@/ui-kit/ProgressLine/ProgressLine';
import type { WebPage } from '../bridge/WebPage';
import { PagePlace } from './PagePlace';

interface WebPageViewProps {
  readonly page: WebPage;
  readonly isOnTop: boolean;
}

export function WebPageView({ page, isOnTop }: WebPageViewProps) {
  const t = useText();
  // The notice and the failure are independent: `lacksBridge` adds a line above the content, while
  // `failure` takes the place of `PagePlace`, which is unmounted until the failure is cleared.
  const { title, progress, failure, lacksBridge, isAttaching } = useStore(page.shown);
  const reload = () => void page.reload();
  const goBack = () => void page.goBack();
  // A browser's own back button knows the way through the page's history.
  useBackHandler(isNativeShell(), goBack);
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={title}
          onBack={goBack}
          trailing={<IconButton icon={RotateCw} label={t('common_reload')} onClick={reload} />}
        />
      }
      padding="none"
      scroll={false}
    >
      <ProgressLine label={title} progress={progress} />
      {lacksBridge && <LostBridge isAttaching={isAttaching} onRetry={reload} />}
      {failure ? (
        <LoadFailure failure={failure} onRetry={reload} />
      ) : (
        <PagePlace page={page} isOnTop={isOnTop} />
      )}
    </PageFrame>
  );
}

interface LostBridgeProps {
  /**
   * Disables the retry button, so that a second reload can't be started from here while the bridge
   * is being attached.
   */
  readonly isAttaching: boolean;
  readonly onRetry: () => void;
}

/** The page can be read, but nothing on it knows the user. */
function LostBridge({ isAttaching, onRetry }: LostBridgeProps) {
  const t = useText();
  return (
    <div
      role="alert"
      data-testid="webview-bridge-unavailable"
      className="mx-4 mb-2 flex items-center gap-2 rounded-lg bg-fill px-3 py-2 text-12"
    >
      <Icon icon={CircleAlert} size={16} className="text-danger" />
      <p className="min-w-0 flex-1">{t('common_loadError')}</p>
      <Button
        kind="tonal"
        size="extraSmall"
        fit="loose"
        label={t('common_reload')}
        disabled={isAttaching}
        data-testid="webview-bridge-retry"
        onClick={onRetry}
      />
    </div>
  );
}

interface LoadFailureProps {
  readonly failure: PageFailure;
  readonly onRetry: () => void;
}

/**
 * Compares `code` with null and not by truthiness, so a code of 0 still reads "ErrorCode: 0"; only
 * null gives the general text. An empty description adds no second line.
 */
function LoadFailure({ failure: { code, description }, onRetry }: LoadFailureProps) {
  const t = useText();
  return (
    <StateView
      className="flex-1 pb-24"
      picture="failed"
      text={
        <>
          {code === null ? t('common_loadError') : `ErrorCode: ${code}`}
          {description && <span className="mt-1 block text-tertiary">{description}</span>}
        </>
      }
      action={
        <Button
          kind="tonal"
          size="small"
          fit="loose"
          icon={RotateCw}
          label={t('common_reload')}
          onClick={onRetry}
        />
      }
    />
  );
}
