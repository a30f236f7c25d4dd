import { DirectionProvider } from '@base-ui/react/direction-provider';
import { noteActivity } from '@/data/security/lock';
import { PageStack, useIsLocked } from '@/navigation';
import { useIsOnline } from '@/net/networkMonitor';
import { shellPlatform } from '@/platform/shell';
import { SessionBoundary } from '@/session';
import { isRightToLeft, useAppLocale } from '@/texts';
import { OnlineContext } from '@/ui-kit/EmptyState/OnlineContext';
import { useUserActivity } from '@/ui-kit/hooks/useUserActivity';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { SideDockContext } from '@/ui-kit/SideDock/SideDockContext';
import { useSideDock } from './tabs/useSideDock';

// Browsers and Android have a back gesture of their own.
const hasNoBackGesture = shellPlatform() === 'ios';

export function RootView() {
  useUserActivity(noteActivity);
  const direction = isRightToLeft(useAppLocale()) ? 'rtl' : 'ltr';
  return (
    <DirectionProvider direction={direction}>
      <OnlineContext value={useIsOnline()}>
        <SideDockContext value={useSideDock()}>
          <SessionBoundary>
            <div className="h-dvh">
              <PageStack edgeSwipe={hasNoBackGesture} />
            </div>
            <OverlayHost isLocked={useIsLocked()} />
          </SessionBoundary>
        </SideDockContext>
      </OnlineContext>
    </DirectionProvider>
  );
}
