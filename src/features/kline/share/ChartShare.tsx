/*
 * Puts the chart poster into a sheet for sharing and supplies the invitation that belongs to it.
 * The session decides where the invitation comes from: the user's own data if signed in, otherwise
 * a common link from the home page data.
 */
import { useQuery } from '@tanstack/react-query';
import { homeIndexQuery } from '@/data/home';
import { invitationOverviewQuery } from '@/data/invitations';
import type { SymbolRef } from '@/data/markets';
import { readInvitationLink } from '@/data/quickEntries';
import { useUser } from '@/session';
import { useAppLocale } from '@/texts';
import { PosterSheet } from '@/views/posters';
import { ChartPoster, type ChartSnapshot } from './ChartPoster';

interface ChartShareProps extends SymbolRef {
  readonly snapshot: ChartSnapshot | null;
  readonly onDone: () => void;
}

export function ChartShare({ snapshot, onDone, ...symbolRef }: ChartShareProps) {
  const user = useUser();
  // Exactly one of the two queries is enabled, depending on `user`. Until this one has data, the
  // links rely on `user.inviteUrl`, or are empty.
  const { data: invitation } = useQuery({ ...invitationOverviewQuery, enabled: user !== null });
  // Goes only to the sheet. The poster gets an empty code and link when signed out, and so omits
  // its invitation strip.
  const { data: commonLink = '' } = useQuery({
    ...homeIndexQuery(useAppLocale()),
    select: readInvitationLink,
    enabled: user === null,
  });
  return (
    <PosterSheet
      fileName={`${symbolRef.symbol}.png`}
      link={user ? invitation?.inviteUrl || user.inviteUrl || '' : commonLink}
      onDone={onDone}
    >
      {(ref) => (
        <div className="max-h-[70dvh] overflow-y-auto rounded-xl border">
          <ChartPoster
            {...symbolRef}
            ref={ref}
            snapshot={snapshot}
            code={user?.inviteCode ?? ''}
            link={user ? user.inviteUrl || invitation?.inviteUrl || '' : ''}
          />
        </div>
      )}
    </PosterSheet>
  );
}
