import { useQuery } from '@tanstack/react-query';
import { homeIndexQuery } from '@/data/home';
import { invitationOverview } from '@/data/invitations';
import type { Listed } from '@/data/markets';
import { readCommonLink } from '@/data/quickEntries';
import { useUser } from '@/session';
import { useAppLocale } from '@/texts';
import { PosterSheet } from '@/views/posters';
import { type ChartMoment, ChartPoster } from './ChartPoster';

interface ChartShareProps extends Listed {
  readonly moment: ChartMoment | null;
  readonly onDone: () => void;
}

export function ChartShare({ moment, onDone, ...listed }: ChartShareProps) {
  const user = useUser();
  const { data: invitation } = useQuery({ ...invitationOverview, enabled: user !== null });
  const { data: commonLink = '' } = useQuery({
    ...homeIndexQuery(useAppLocale()),
    select: readCommonLink,
    enabled: user === null,
  });
  return (
    <PosterSheet
      fileName={`${listed.symbol}.png`}
      link={user ? invitation?.inviteUrl || user.inviteUrl || '' : commonLink}
      onDone={onDone}
    >
      {(ref) => (
        <div className="max-h-[70dvh] overflow-y-auto rounded-xl border">
          <ChartPoster
            {...listed}
            ref={ref}
            moment={moment}
            code={user?.inviteCode ?? ''}
            link={user?.inviteUrl ?? ''}
          />
        </div>
      )}
    </PosterSheet>
  );
}
