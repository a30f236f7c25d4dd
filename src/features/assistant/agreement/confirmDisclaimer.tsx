/*
 * Shows the disclaimer in a sheet and waits for the user's answer. The sections are rendered in
 * the order of the list, each with a bold label and a body.
 */
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

/**
 * Each entry is the start of two text keys: `Platform` becomes `ai_aiDisclaimerSectionPlatform`,
 * to which `Label` and `Body` are added below.
 */
const SECTIONS = [
  'Platform',
  'Advice',
  'Risk',
  'Limitations',
  'NoLiability',
  'Compliance',
  'UserResponsibility',
].map((name) => `ai_aiDisclaimerSection${name}`);

/** Resolves to true if the user confirms that they have read the disclaimer. */
export async function confirmDisclaimer(): Promise<boolean> {
  const isRead = await openSheet<true>({
    title: l10nTranslate('ai_aiDisclaimerTitle'),
    content: () => (
      <div className="space-y-3 text-12 text-secondary leading-relaxed">
        {SECTIONS.map((section) => (
          <p key={section}>
            <strong className="font-medium text-primary">
              {l10nTranslate(`${section}Label`)}
              {l10nTranslate('ai_disclaimerColon')}
            </strong>
            {l10nTranslate(`${section}Body`)}
          </p>
        ))}
      </div>
    ),
    footer: (close) => (
      <Button label={l10nTranslate('ai_aiDisclaimerConfirmButton')} onClick={() => close(true)} />
    ),
  });
  // Any result other than the button's `true` counts as not confirmed.
  return isRead === true;
}
