import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ANALYSES, ANALYSIS_KINDS, type Analysis } from '../analyses';

export function AnalysisList({ onChoose }: { onChoose: (analysis: Analysis) => void }) {
  const t = useText();
  return (
    <div className="flex w-72 max-w-full flex-col py-3">
      <h3 className="px-4 pb-1 font-medium text-12 text-secondary">
        {t('ai_aiFunctionMenuTitle')}
      </h3>
      {ANALYSIS_KINDS.map((analysis) => {
        const { icon, title, subtitle } = ANALYSES[analysis];
        return (
          <PressableSurface
            key={analysis}
            onClick={() => onChoose(analysis)}
            className="flex min-h-12 items-center gap-3 px-4 py-2 text-start"
          >
            <Icon icon={icon} size={20} />
            <span className="flex min-w-0 flex-col">
              <span className="text-14">{t(title)}</span>
              <span className="text-11 text-secondary">{t(subtitle)}</span>
            </span>
          </PressableSurface>
        );
      })}
    </div>
  );
}
