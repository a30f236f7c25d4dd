export {
  addFavourites,
  addRecommendedFavourites,
  arrangeFavourites,
  chooseFavouriteGroup,
  toggleFavourite,
} from './changeFavourites';
export { setColourFilter, useColourFilter } from './colourFilter';
export {
  type ColourGroup,
  useColourGroups,
  useGroupColour,
  useRenameColourGroup,
} from './colourGroups';
export { reloadFavourites, startFavourites } from './favouriteLists';
export type { Favourite } from './lists/favouriteChange';
export { useFavouriteGroup, useFavouriteList, useFavourites } from './useFavourites';
