/*
 * Shows an announced version and lets the user accept it by sliding, which starts the download and
 * then closes the dialog with true. A mandatory update has neither the button to postpone nor
 * closing by back, and tapping outside closes neither kind. `offerUpdate` opens the dialog and
 * waits for its result before it decides whether to remember a dismissal.
 */
import { Rocket } from 'lucide-react';
import { openExternalLink } from '@/platform/externalLink';
import { log } from '@/platform/log';
import { useText } from '@/texts';
import { Dialog } from '@/ui-kit/Dialog/Dialog';
import { Icon } from '@/ui-kit/Icon';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import type { AppVersion } from './AppVersion';
import { SlideToUpdate } from './SlideToUpdate';

/** Time for the download to start before the dialog closes. */
const CLOSE_DELAY_MS = 400;

/**
 * An empty URL, which `readVersion` allows, ends here without a log entry. A rejected open counts
 * as false, so both kinds of failure reach the same log line and this promise doesn't reject for
 * them.
 */
async function download(url: string) {
  if (!url) return;
  const hasOpened = await openExternalLink(url).catch(() => false);
  if (!hasOpened) log.error(`App-Upgrade could not open ${url}`);
}

interface UpdateDialogProps extends OverlayControl<true> {
  readonly version: AppVersion;
}

/** Closes with true if the user accepts the update. */
export function UpdateDialog({ version, close, ...control }: UpdateDialogProps) {
  const t = useText();
  const { forceUpdate, title, content, downloadUrl } = version;
  const update = async () => {
    // Not awaited, so a slow or failed opening of the link doesn't hold the dialog open: it closes
    // after the 400 ms below either way.
    void download(downloadUrl);
    await new Promise((resolve) => setTimeout(resolve, CLOSE_DELAY_MS));
    // True keeps `offerUpdate` from storing this build as dismissed, so an accepted update that
    // wasn't installed is offered again at the next start.
    close(true);
  };
  return (
    <Dialog
      {...control}
      label={t('launch_appUpgradeTitle')}
      closesOnTapOutside={false}
      closesOnBack={!forceUpdate}
    >
      <header className="flex items-start gap-3 px-5 pt-6">
        <div className="min-w-0 flex-1">
          <p className="font-bold text-16 text-accent">{t('launch_appUpgradeTitle')}</p>
          <h2 className="wrap-anywhere mt-2 font-bold text-24">{title}</h2>
          <p className="mt-1 text-14 text-secondary tabular-nums">{version.version}</p>
        </div>
        <span className="grid size-18 place-items-center rounded-full bg-accent/12 text-accent">
          <Icon icon={Rocket} size={36} />
        </span>
      </header>
      <p className="mt-4 min-h-0 overflow-y-auto whitespace-pre-line px-5 text-14">{content}</p>
      <div className="px-5 pt-5 pb-3">
        <SlideToUpdate resetAfterComplete={forceUpdate} onComplete={update} />
        {forceUpdate ? (
          <div className="h-2" />
        ) : (
          <PressableSurface
            onClick={control.onClose}
            className="mt-1 h-11 w-full rounded-lg font-medium text-12 text-secondary"
          >
            {t('launch_remindMeLater')}
          </PressableSurface>
        )}
      </div>
    </Dialog>
  );
}
