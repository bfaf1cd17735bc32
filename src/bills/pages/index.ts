/** The pages for the bills of a feature: for its tile, for a checked item, and for a search. */

export { type BillModule, BillModulePage } from './BillModulePage';
export { BillSearchPage, type SearchPageProps } from './BillSearchPage';
export { BillsPage } from './BillsPage';
