/*
 * Top bar of the home page, with the account button, search, messages, scanning and support. The
 * messages and support buttons have their own scripts, and each waits for another step before its
 * import. Meanwhile an empty box takes their place.
 */
import { Bell, ScanLine, Search } from 'lucide-react';
import { scanAndOpen } from '@/features/scan';
import { push } from '@/navigation';
import { loadReactQuery } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { lazyComponent } from '@/ui-kit/lazyComponent';
import { waitForFirstPrice } from '../waitForFirstPrice';
import { AccountButton } from './AccountButton';

const placeholder = <span className="size-8" />;

const MessagesButton = lazyComponent(async () => {
  // MessagesButton can't render until this has finished, because the import comes after it.
  await loadReactQuery();
  return (await import('./MessagesButton')).MessagesButton;
}, placeholder);

const SupportButton = lazyComponent(async () => {
  // The support script is requested only once this wait is over, so it doesn't compete with
  // earlier loading. If the wait failed, the import wouldn't start.
  await waitForFirstPrice();
  return (await import('./SupportButton')).SupportButton;
}, placeholder);

/** Stays in place while the page scrolls. */
export function HomeBar() {
  const t = useText();
  // Both bells open the message center. The signed-out one has a fixed count of 0, so the unread
  // count is read only for signed-in users.
  const isSignedIn = useIsSignedIn();
  return (
    <header className="flex h-13 shrink-0 items-center gap-2 ps-4 pe-2.5 min-[360px]:gap-3.5">
      <AccountButton />
      <IconButton
        icon={Search}
        label={t('common_homeSearch')}
        onClick={() => push('/searchScreen')}
      />
      {isSignedIn ? (
        <MessagesButton />
      ) : (
        <IconButton
          icon={Bell}
          label={t('home_messages', { count: 0 })}
          onClick={() => push('/messageCenter')}
        />
      )}
      <IconButton icon={ScanLine} label={t('home_scan')} onClick={scanAndOpen} />
      <SupportButton />
    </header>
  );
}
