import { CircleAlert } from 'lucide-react';
import { useStore } from 'zustand';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { WebPageFrame } from '@/views/webPages';
import type { WebPage } from '../bridge/WebPage';

interface BridgedPageFrameProps {
  readonly page: WebPage;
  readonly isOnTop: boolean;
}

/** Web page that can send requests to the app. Shows a notice if they currently don't arrive. */
export function BridgedPageFrame({ page, isOnTop }: BridgedPageFrameProps) {
  const { lacksBridge, isAttaching, ...state } = useStore(page.state);
  const reload = () => void page.reload();
  return (
    <WebPageFrame
      {...state}
      page={page}
      isOnTop={isOnTop}
      notice={lacksBridge && <BridgeProblemNotice isAttaching={isAttaching} onRetry={reload} />}
      onBack={() => void page.goBack()}
      onReload={reload}
    />
  );
}

interface BridgeProblemNoticeProps {
  readonly isAttaching: boolean;
  readonly onRetry: () => void;
}

/**
 * Notice that the page can't send requests to the app, and so doesn't know the user. Offers to
 * reload.
 */
function BridgeProblemNotice({ isAttaching, onRetry }: BridgeProblemNoticeProps) {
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
