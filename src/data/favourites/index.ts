export {
  addFavourites,
  arrangeFavourites,
  chooseFavouriteGroup,
  toggleFavourite,
} from './changeFavourites';
export { chooseColourFilter } from './colourFilter';
export { reloadFavourites, startFavourites } from './favouriteLists';
export type { ColourGroup } from './groups/ColourGroup';
export { useColourGroups, useGroupColour, useRenameColourGroup } from './groups/useColourGroups';
export type { Favourite } from './lists/Favourite';
export { useColourFilter } from './useColourFilter';
export { useFavourite, useFavouriteList, useFavourites } from './useFavourites';
