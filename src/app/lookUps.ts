/** Look-ups for all kinds of actions. Needed if the app restarts while an action is pending. */
export const lookUps = import.meta.glob('/src/{data,views,features}/**/*.lookUp.ts', {
  eager: true,
});
