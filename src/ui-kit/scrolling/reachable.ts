/**
 * For what scrolls and holds nothing that can have the focus, such as a wide table: not every browser
 * lets the keyboard reach it. `<div {...reachable} className="overflow-x-auto">`
 */
export const reachable = { tabIndex: 0 };
