import type { Listed } from '@/data/markets';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { usePosterActions } from '@/views/posters';
import { type ChartMoment, ChartPoster } from './ChartPoster';

interface ChartShareProps extends Listed {
  readonly moment: ChartMoment | null;
  readonly onDone: () => void;
}

export function ChartShare({ moment, onDone, ...listed }: ChartShareProps) {
  const t = useText();
  const user = useUser();
  const { poster, save, share } = usePosterActions({ fileName: `${listed.symbol}.png`, onDone });
  return (
    <>
      <div className="mb-4 max-h-[70dvh] overflow-y-auto rounded-xl border">
        <ChartPoster
          {...listed}
          ref={poster}
          moment={moment}
          code={user?.inviteCode ?? ''}
          link={user?.inviteUrl ?? ''}
        />
      </div>
      <TwoButtonBar
        secondary={{ label: t('market_saveImage'), onClick: save }}
        primary={{ label: t('market_commonShare'), onClick: share }}
      />
    </>
  );
}
