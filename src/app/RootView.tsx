import { PageStack } from '@/navigation';
import { shellPlatform } from '@/platform/shell';
import { AccountView } from '@/session';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';

// Browsers, and Android in every app, have a back gesture of their own.
const hasNoBackGesture = shellPlatform() === 'ios';

export function RootView() {
  return (
    <AccountView>
      <div className="h-dvh">
        <PageStack edgeSwipe={hasNoBackGesture} />
      </div>
      <OverlayHost />
    </AccountView>
  );
}
