/** The pages around the bills of a feature: behind its tile, for a thing that is checked, for a search. */

export { type BillModule, BillModulePage } from './BillModulePage';
export { BillSearchPage, type SearchPageProps } from './BillSearchPage';
export { BillsPage } from './BillsPage';
