import { l10nTranslate } from '@/texts';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/**
 * Explains the terms in the fee table, and how levels are reached and lost. `guaranteedDays` is the
 * number of days for which users keep a level.
 */
export const showFeeGlossary = (guaranteedDays: number) =>
  showTip({
    title: l10nTranslate('mine_feeRateExplanation'),
    message: (
      <>
        <h3 className="mb-2 font-bold text-16 text-primary">
          {l10nTranslate('mine_vipFeeGlossary')}
        </h3>
        {l10nTranslate('mine_vipFeeGlossaryContent')}
        <h3 className="mt-4 mb-2 font-bold text-16 text-primary">
          {l10nTranslate('mine_vipFeeUpgradeRules')}
        </h3>
        {l10nTranslate('mine_vipFeeUpgradeRulesContent', {
          days: guaranteedDays,
          appName: l10nTranslate('common_appName'),
        })}
      </>
    ),
  });
