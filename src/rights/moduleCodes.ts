/** Types of records whose rights are loaded by name. The names come from the server. */
export const Tellan_Project_List = 'Tellan_Project_List';
export const Tellan_MasterData_Partner = 'Tellan_MasterData_Partner';
export const Tellan_Safety_Check_For_Mobile = 'Tellan_Safety_Check_For_Mobile';
export const Tellan_FIX_POINT_INSPECTION = 'Tellan_FIX_POINT_INSPECTION';
export const Tellan_Project_Patrol_Inspection_For_Mobile = 'Tellan_Project_Patrol_Inspection_For_Mobile';

const codes = [
  'Tellan_Integration_Quality_Manage_For_Mobile',
  'Tellan_Integration_Safety_Manage_For_Mobile',
  'Tellan_Integration_Measurement_Manage_For_Mobile',
  'Tellan_Integration_Quality_Facility_For_Mobile',
  'Tellan_Integration_InspectionForm_Manage_For_Mobile',
  'Tellan_Integration_Dashboard_For_Mobile',
] as const;

type MenuModule = (typeof codes)[number];

/** The modules of the inspection features in the menu. */
export const TELLAN_MODULE_CODE = Object.fromEntries(codes.map((code) => [code, { code }])) as Record<
  MenuModule,
  { code: MenuModule }
>;
