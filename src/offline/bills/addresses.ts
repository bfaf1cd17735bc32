/** How the addresses begin under which the server has lists and records. A bill's kind stands in the first group. */
export const inventory = String.raw`^/(quality|safety|measurement)/\d+/\1Inventory`;
export const practices = String.raw`^/(quality|safety)/\d+/\1Practice`;
export const patrols = String.raw`^/statistic/\d+/(projectInspection)s`;
/** The project stands in the first group. */
export const places = String.raw`^/statistic/(\d+)/inspectionForms`;

/** Pages of lists: the kind of their bills, and the rest of the address. */
export const lists = [new RegExp(`${inventory}/(?:all|fuzzyMatchResults)\\?(.*)$`), new RegExp(`${patrols}\\?(.*)$`)];
