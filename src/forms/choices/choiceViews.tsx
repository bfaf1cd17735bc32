import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { CooperationCorp, Organisation, Project } from '#/core/records';
import { siteAreas } from '#/services/safety';
import type { Flow } from '#/services/workflow/flows';
import type { Coded, DataEntry, FirmMember, Segment } from '../requests';
import * as requests from '../requests';
import { ChoiceRow, type ChoiceRowProps } from './ChoiceRow';

const codeOf = ({ code }: Coded) => code;

/** A choice from a list that the form supplies. */
export const NewSelectView = <Item extends object>(props: ChoiceRowProps<Item>) => <ChoiceRow {...props} />;

export const SelectInspectionTypeView = (props: ChoiceRowProps<Coded>) => <ChoiceRow {...props} keyOf={codeOf} />;

/** An area of the site. */
export const LocationSelectView = (props: ChoiceRowProps<Coded>) => (
  <ChoiceRow {...props} dataList={siteAreas} keyOf={codeOf} nameOf={({ name = '' }) => t(name)} />
);

/** The type of a hazard, from the safety dictionary or from the one in `dicKey`. */
export const SecurityTypeSelectView = ({ dicKey, ...props }: ChoiceRowProps<Coded> & { dicKey?: string }) => (
  <ChoiceRow
    {...props}
    keyOf={codeOf}
    load={() => (dicKey ? requests.loadDictionary(dicKey) : requests.loadHazardTypes())}
  />
);

/** The department on whose behalf the user inspects. */
export const CompanySelectView = (props: ChoiceRowProps<Pick<Organisation, 'id' | 'name'>>) => (
  <ChoiceRow {...props} load={requests.loadCompanies} auto="single" />
);

type Department = Organisation & { displayName?: string };

export const CompanySelectViewAll = (props: ChoiceRowProps<Department>) => (
  <ChoiceRow
    {...props}
    load={() => requests.loadDepartments(null)}
    listNameOf={({ displayName, name }: Department) => displayName || name}
    auto="first"
  />
);

export const ProjectSelectView = (props: ChoiceRowProps<Project>) => (
  <ChoiceRow {...props} load={requests.loadProjects} auto="single" />
);

/** A firm that takes part in the project. */
export const SupporterSelectView = (props: ChoiceRowProps<CooperationCorp>) => (
  <ChoiceRow {...props} load={requests.loadFirms} nameOf={({ coperationName }) => coperationName} />
);

/** A member of the builder's own department. */
export const ResponsibleUserSelectView = (props: ChoiceRowProps<FirmMember>) => (
  <ChoiceRow {...props} load={requests.loadOwnStaff} keyOf={({ userId }) => userId} />
);

interface FlowProps extends ChoiceRowProps<Flow> {
  moduleCode: string;
  projectId: Id;
  /** Offered when the flows cannot be loaded. */
  defaultDatas?: readonly Flow[];
}

/** Falls back to the form's own entries if the server's can't be loaded. */
const loadOr = async <Item,>(load: Promise<Item[]>, otherwise: readonly Item[]): Promise<readonly Item[]> => {
  try {
    return await load;
  } catch (error) {
    if (!otherwise.length) throw error;
    return otherwise;
  }
};

/** The approval flow of a record. Many tenants have none, so an empty list shows no hint. */
export const FlowSelectListView = ({ moduleCode, projectId, defaultDatas = [], ...props }: FlowProps) => (
  <ChoiceRow
    {...props}
    load={() => loadOr(requests.loadFlows(moduleCode, projectId), defaultDatas)}
    showEmptyTip={false}
  />
);

interface DictionaryProps extends ChoiceRowProps<DataEntry> {
  entityType: string;
  params?: object;
  /** Offered when the dictionary cannot be loaded. */
  defaultDatas?: readonly DataEntry[];
}

export const DataDictionarySelectView = ({ entityType, params, defaultDatas = [], ...props }: DictionaryProps) => (
  <ChoiceRow
    {...props}
    load={() => loadOr(requests.loadDataEntries(entityType, params), defaultDatas)}
    keyOf={(entry) => entry.props?.code ?? entry.code ?? entry.id}
    nameOf={(entry) => entry.props?.name ?? entry.name}
  />
);

interface SegmentProps extends ChoiceRowProps<Segment> {
  /** With "segments", `showSegments` can hide the row. The first segment is then used. */
  typeKey?: string;
  showSegments?: boolean;
}

const noSegment: Segment = {};

/** A section of the site. */
export const SegmentSelectView = ({ typeKey, showSegments = true, ...props }: SegmentProps) => {
  const hidden = typeKey === 'segments' && !showSegments;
  return (
    <ChoiceRow
      {...props}
      load={requests.loadSegments}
      auto={hidden ? 'first' : 'single'}
      hidden={hidden}
      none={noSegment}
    />
  );
};
