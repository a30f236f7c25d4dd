import { useEffect } from 'react';
import { type PageArguments, replace } from '@/navigation';
import type { CardTypeDetail, HolderFields } from '../application/CardTypeDetail';
import { BusinessPart } from '../application/holder/BusinessPart';
import { PapersPart } from '../application/holder/PapersPart';
import { PersonPart } from '../application/holder/PersonPart';
import { hasPapers, isBusinessHolder, isPerson } from '../application/holderForm';
import { type HolderStep, Wizard } from '../application/Wizard';

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    /** What the shop has loaded; the page without steps takes texts to begin with. */
    cardApplication: {
      readonly type?: CardTypeDetail;
      readonly fields?: Partial<HolderFields>;
    };
  }
}

const BASICS = 'assets_basicInformation';

const BUSINESS: readonly HolderStep[] = [
  { title: BASICS, Part: BusinessPart, isComplete: isBusinessHolder },
];

const PERSONAL: readonly HolderStep[] = [
  { title: BASICS, Part: PersonPart, isComplete: isPerson },
  { title: 'assets_idInformation', Part: PapersPart, isComplete: hasPapers },
];

export const BusinessScreen = ({ application }: PageArguments<'/zIzavB2bApplyScreen'>) =>
  application?.type ? <Wizard type={application.type} steps={BUSINESS} /> : <ToShop />;

export const PersonalScreen = ({ application }: PageArguments<'/zIzavB2cApplyScreen'>) =>
  application?.type ? <Wizard type={application.type} steps={PERSONAL} isPersonal /> : <ToShop />;

/** After a reload nobody knows any more for which card it was. */
function ToShop() {
  useEffect(() => replace('/zIzavShopScreen'), []);
  return null;
}
