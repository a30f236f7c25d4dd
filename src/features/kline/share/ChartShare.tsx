import type { Listed } from '@/data/markets';
import { useUser } from '@/session';
import { PosterSheet } from '@/views/posters';
import { type ChartMoment, ChartPoster } from './ChartPoster';

interface ChartShareProps extends Listed {
  readonly moment: ChartMoment | null;
  readonly onDone: () => void;
}

export function ChartShare({ moment, onDone, ...listed }: ChartShareProps) {
  const user = useUser();
  return (
    <PosterSheet fileName={`${listed.symbol}.png`} onDone={onDone}>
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
