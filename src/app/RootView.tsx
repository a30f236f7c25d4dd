import { PageStack } from '@/navigation';
import { useIsOnline } from '@/net/networkMonitor';
import { shellPlatform } from '@/platform/shell';
import { AccountView } from '@/session';
import { OnlineContext } from '@/ui-kit/EmptyState/OnlineContext';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';

// Browsers, and Android in every app, have a back gesture of their own.
const hasNoBackGesture = shellPlatform() === 'ios';

export function RootView() {
  return (
    <OnlineContext value={useIsOnline()}>
      <AccountView>
        <div className="h-dvh">
          <PageStack edgeSwipe={hasNoBackGesture} />
        </div>
        <OverlayHost />
      </AccountView>
    </OnlineContext>
  );
}
