/*
 * Puts the app's own controls around a web page without holding any state: title, progress and
 * failure come in as props, and actions go out through two callbacks. The reload button and the
 * retry button share `onReload`; the bar's back button and the back handler share `onBack`. A
 * failure takes the place of the web page area. Unmounting that area calls `page.show(null)`, so
 * the web page doesn't cover the message.
 */
import { RotateCw } from 'lucide-react';
import type { ReactNode } from 'react';
import { isNativeShell } from '@/platform/shell';
import type { PageFailure } from '@/platform/webPage';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { IllustratedMessage } from '@/ui-kit/EmptyState/EmptyState';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ProgressLine } from '@/ui-kit/ProgressLine/ProgressLine';
import { WebPageArea, type WebPageAreaProps } from './WebPageArea';

interface WebPageFrameProps extends WebPageAreaProps {
  readonly title: string;
  readonly progress: number;
  /**
   * The web page area stays unmounted until the owner sets this back to null, for example when a
   * reload begins.
   */
  readonly failure: PageFailure | null;
  /** Displayed above the web page. */
  readonly notice?: ReactNode;
  readonly onBack: () => void;
  readonly onReload: () => void;
}

/** Navigation bar, progress and error message around a web page. */
export function WebPageFrame({
  title,
  progress,
  failure,
  notice,
  onBack,
  onReload,
  testId,
  ...area
}: WebPageFrameProps) {
  const t = useText();
  // In browsers, the back button already goes through the history of the web page.
  useBackHandler(isNativeShell(), onBack);
  // Without a `testId` the derived ids are left out too; 'pay' gives 'pay-refresh' and
  // 'pay-webview'.
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={title}
          onBack={onBack}
          trailing={
            <IconButton
              icon={RotateCw}
              label={t('common_reload')}
              onClick={onReload}
              data-testid={testId && `${testId}-refresh`}
            />
          }
        />
      }
      padding="none"
      scroll={false}
    >
      <ProgressLine label={title} progress={progress} />
      {notice}
      {failure ? (
        <LoadFailure failure={failure} onRetry={onReload} />
      ) : (
        <WebPageArea {...area} testId={testId && `${testId}-webview`} />
      )}
    </PageFrame>
  );
}

interface LoadFailureProps {
  readonly failure: PageFailure;
  readonly onRetry: () => void;
}

/**
 * Only a null code gives the general text. Any other code is shown as a number, so -2 reads
 * 'ErrorCode: -2', and 0 would be shown as well. A missing or empty description adds no second
 * line.
 */
function LoadFailure({ failure: { code, description }, onRetry }: LoadFailureProps) {
  const t = useText();
  return (
    <IllustratedMessage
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
