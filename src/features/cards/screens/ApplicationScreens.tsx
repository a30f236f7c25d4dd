/*
 * Opens the application wizard for the card type that was passed to the page, with one step for
 * business cards and two for personal ones. The steps are plain data: each pairs a title and the
 * fields to show with the check for their completeness. If no card type was passed, both wizard
 * screens go to the shop instead.
 */
import { useEffect } from 'react';
import { replace, type ScreenProps } from '@/navigation';
import { ApplicationWizard, type HolderStep } from '../application/ApplicationWizard';
import type { CardTypeDetail, HolderFields } from '../application/CardTypeDetail';
import { BusinessHolderFields } from '../application/holder/BusinessHolderFields';
import { IdentityDocumentFields } from '../application/holder/IdentityDocumentFields';
import { PersonalHolderFields } from '../application/holder/PersonalHolderFields';
import {
  isBusinessStepComplete,
  isDocumentStepComplete,
  isPersonalStepComplete,
} from '../application/holderForm';

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    /**
     * The card shop passes `type`. `fields` are initial values for `SinglePageApplicationScreen`.
     */
    cardApplication: {
      /**
       * Optional, because the object can also hold `fields` alone. The wizard screens must check
       * it before use.
       */
      readonly type?: CardTypeDetail;
      readonly fields?: Partial<HolderFields>;
    };
  }
}

const BASICS_TITLE = 'assets_basicInformation';

/**
 * Defined outside the component, so the wizard gets the same array on every render.
 */
const BUSINESS_STEPS: readonly HolderStep[] = [
  { title: BASICS_TITLE, Fields: BusinessHolderFields, isComplete: isBusinessStepComplete },
];

const PERSONAL_STEPS: readonly HolderStep[] = [
  { title: BASICS_TITLE, Fields: PersonalHolderFields, isComplete: isPersonalStepComplete },
  {
    title: 'assets_idInformation',
    Fields: IdentityDocumentFields,
    isComplete: isDocumentStepComplete,
  },
];

export const BusinessApplicationScreen = ({ application }: ScreenProps<'/zIzavB2bApplyScreen'>) =>
  application?.type ? (
    <ApplicationWizard type={application.type} steps={BUSINESS_STEPS} />
  ) : (
    <RedirectToShop />
  );

export const PersonalApplicationScreen = ({ application }: ScreenProps<'/zIzavB2cApplyScreen'>) =>
  application?.type ? (
    <ApplicationWizard type={application.type} steps={PERSONAL_STEPS} isPersonal />
  ) : (
    <RedirectToShop />
  );

/** After a reload the card type is unknown, so the user must choose it again. */
function RedirectToShop() {
  // Navigation is a side effect and so can't run while rendering. `replace` takes over the current
  // history entry, so that going back from the shop doesn't lead to this empty page and straight
  // to the shop again.
  useEffect(() => replace('/zIzavShopScreen'), []);
  return null;
}
