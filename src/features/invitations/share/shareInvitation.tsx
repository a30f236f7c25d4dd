/*
 * Opens a sheet in which the user picks a poster design and shares the invitation. The overview
 * passes from the sheet's content through PosterSheet's render function into each poster, and
 * finishing there closes the sheet.
 */
import type { InvitationOverview } from '@/data/invitations';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { PosterSheet, posterBackgrounds } from '@/views/posters';
import { InvitePoster } from './InvitePoster';

export const shareInvitation = (overview: InvitationOverview) =>
  openSheet<void>({
    title: l10nTranslate('mine_shareTo'),
    padding: 'none',
    content: (close) => <InvitationShare overview={overview} onDone={() => close(undefined)} />,
  });

interface InvitationShareProps {
  readonly overview: InvitationOverview;
  readonly onDone: () => void;
}

function InvitationShare({ overview, onDone }: InvitationShareProps) {
  const { posterOneImg, posterTwoImg } = overview.config;
  // Drops unset pictures, so that no empty design reaches the sheet. With just the second one set,
  // the list is that picture followed by the built-in keys.
  const configured = [posterOneImg, posterTwoImg].filter(Boolean);
  return (
    <PosterSheet
      fileName="tembix-invitation.png"
      designs={[...configured, ...Object.keys(posterBackgrounds)]}
      link={overview.inviteUrl}
      onDone={onDone}
    >
      {(ref, design) => <InvitePoster ref={ref} design={design} overview={overview} />}
    </PosterSheet>
  );
}
