/*
 * Draws one patrol record as a card with its state, picture, text and the steps that the user may
 * take. `render` calls `renderItem`, which assembles the results of the smaller methods, so a
 * subclass can replace one part and keep the others. The action bar decides the foot of the card:
 * if it returns null, a hint takes its place. Presses open other pages through `storage.pushNext`.
 */
import { PureComponent, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { spotOf } from '#/choosers/places/placeOf';
import { formatUnixtimestamp, TYPE_NEW_NAME, tagOf, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { color, font, stateTag } from '#/core/tokens';
import { hasPatrolInspectionDeleteAuthority } from '#/rights/predicates/companyPatrol';
import type { BillPlace } from '#/services/bills';
import type { ListRecord } from '#/services/moduleData';
import { PATROL } from '#/services/patrols';
import { AppText } from '#/widgets/AppText';
import type { ListRow } from '#/widgets/lists/sections';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import {
  CardAction,
  CardFoot,
  CardHeader,
  deleteAction,
  type RecordAction,
  RecordCard,
  type StateColours,
  StateTag,
  waitingActions,
} from '..';
import { patrolKind } from './patrolKinds';
import { isOwnDraft, mayRectify, mayReview, type PatrolRecord } from './patrolRights';
import { usePatrolRemoval } from './usePatrolRemoval';

/** A record in a list. */
export type CellRecord = ListRecord & PatrolRecord & BillPlace;

export interface GroupListCellProps {
  item: ListRow<CellRecord>;
  index: number;
  /** Settings of the list, from the menu and the page. */
  config?: Record<string, unknown>;
  dataKey?: string;
  navigation?: MaybeNavigator;
}

/**
 * A function component of its own, because `usePatrolRemoval` is a hook and the class below cannot
 * call hooks.
 */
function DeleteAction({ record: { id = '', inspectionType = '', description } }: { record: CellRecord }) {
  const remove = usePatrolRemoval();
  const action = deleteAction(() => void remove(inspectionType, id, undefined, description));
  return <CardAction action={action} record={description} />;
}

/** The card of a patrol record. The cards of other records extend it and replace what differs. */
export class GroupListCellView<Props extends GroupListCellProps = GroupListCellProps> extends PureComponent<Props> {
  /**
   * Reviewing and rectifying share one page. `formViewType` names the form in it, and the whole
   * record goes along as `params`.
   */
  private openForm(record: CellRecord, formViewType: string, title: string) {
    storage.pushNext(null, 'PatrolInspectionFormPage', { formViewType, title, params: record });
  }

  onReviewAction(record: CellRecord, _index: number): void {
    this.openForm(record, 'PatrolInspectionReviewView', t('问题复查'));
  }

  onRectifyAction(record: CellRecord, _index: number): void {
    this.openForm(record, 'PatrolInspectionRectifyView', t('整改回复'));
  }

  /** Opens the record. The user's own draft opens in its form. */
  toDetail(record: CellRecord): void {
    const kind = patrolKind(record.inspectionType);
    // A record of an unknown type has no page to open, so the press does nothing.
    if (!kind) return;
    // Drafts of other users also go to the detail page, as does the user's own if the right to
    // create that type is missing.
    if (!isOwnDraft(record)) {
      storage.pushNext(null, kind.detailPage, { params: record });
      return;
    }
    // The form receives the draft's id and its task item, not the record itself as the detail page
    // does.
    storage.pushNext(null, 'PatrolInspectionFormPage', {
      formViewType: kind.addView,
      title: kind.title,
      inspectionType: kind.code,
      id: record.id,
      staged: true,
      item: { taskItemId: record.taskItemId },
    });
  }

  /**
   * An empty text gives no tag rather than an empty one.
   */
  getStateTagView(text: string, colours: StateColours): ReactNode {
    return text ? <StateTag text={text} colours={colours} /> : null;
  }

  /**
   * A known type gives the card its name and icon. Otherwise the title is `showTime`, or the time
   * of the last change if that is empty.
   */
  renderInspectionTypeItem({ value }: ListRow<CellRecord>, _index: number): ReactNode {
    const kind = patrolKind(value.inspectionType);
    // A state text that came with the record wins over the one derived from `qcState`. The tag's
    // colours are looked up by this text, with the draft colours for a text that has none.
    const state = value.qcStateShow ?? toQcStateShow(value.qcState);
    return (
      <CardHeader
        title={kind?.name ?? (value.showTime || formatUnixtimestamp(value.updateTime))}
        icon={kind?.icon}
        isName={!!kind}
        state={this.getStateTagView(state, tagOf(state) ?? stateTag.draft)}
      />
    );
  }

  /** Overridden by lists with selectable records. */
  renderCheckedItem(_item: ListRow<CellRecord>, _index: number): ReactNode {
    return null;
  }

  /**
   * Only the first file is shown. Without files, `objectId` is undefined and the thumbnail decides
   * what to draw.
   */
  renderImage({ value }: ListRow<CellRecord>): ReactNode {
    return <ThumbnailImage objectId={value.files?.[0]?.objectId} style={styles.picture} />;
  }

  /**
   * Returns null if the user may not rectify. An override must do so too, because
   * `renderActionBar` takes any element for an available step.
   */
  renderRectifyAction(record: CellRecord, index: number): ReactNode {
    if (!mayRectify(record)) return null;
    const onPress = () => this.onRectifyAction(record, index);
    return <CardAction action={{ text: t(TYPE_NEW_NAME[0]), tone: 'main', onPress }} record={record.description} />;
  }

  /**
   * Follows the same rule as `renderRectifyAction`: null means that there is no such step.
   */
  renderReviewAction(record: CellRecord, index: number): ReactNode {
    if (!mayReview(record)) return null;
    const onPress = () => this.onReviewAction(record, index);
    return <CardAction action={{ text: t(TYPE_NEW_NAME[1]), tone: 'main', onPress }} record={record.description} />;
  }

  /**
   * The right depends on both the type of the patrol and who created the record.
   */
  renderDeleteAction(record: CellRecord): ReactNode {
    if (!hasPatrolInspectionDeleteAuthority(record.inspectionType ?? '', record.creatorId)) return null;
    return <DeleteAction record={record} />;
  }

  /** Shown if there are no actions for the record. */
  renderEntryTipText(): ReactNode {
    return <AppText style={styles.entryTip}>{t('单据详情')}</AppText>;
  }

  /**
   * Returns null if there is nothing to do, which makes `renderItem` show the hint instead.
   */
  renderActionBar(record: CellRecord, index: number): ReactNode {
    const waiting = waitingActions(PATROL, record.id ?? '');
    // Any list returned here, even an empty one, replaces the usual steps, so a record cannot be
    // reviewed or rectified from its card meanwhile.
    if (waiting) {
      // The first action takes the flag's place, where the delete button is otherwise. Of three
      // actions, the second and third stand beside it as the card's steps.
      const [remove, ...others] = waiting;
      // An empty list leaves the card without actions, so the hint appears.
      if (!remove) return null;
      const draw = (action: RecordAction) => (
        <CardAction key={action.text} action={action} record={record.description} />
      );
      return <CardFoot flag={draw(remove)}>{others.map(draw)}</CardFoot>;
    }
    const review = this.renderReviewAction(record, index);
    const rectify = this.renderRectifyAction(record, index);
    if (!rectify && !review) return null;
    return (
      // A delete button alone would stand out too much on a card. It is then only on the record's page.
      <CardFoot flag={this.renderDeleteAction(record)}>
        {review}
        {rectify}
      </CardFoot>
    );
  }

  renderItem(item: ListRow<CellRecord>, index: number): ReactNode {
    const { value } = item;
    const place = spotOf(value);
    const actions = this.renderActionBar(value, index);
    // Asked for only if there are no actions. A subclass that returns null from
    // `renderEntryTipText` gets a card without a foot.
    const tip = !actions && this.renderEntryTipText();
    return (
      <View>
        <RecordCard
          label={value.description}
          header={this.renderInspectionTypeItem(item, index)}
          foot={actions}
          tip={!!tip && <CardFoot>{tip}</CardFoot>}
          onPress={() => this.toDetail(value)}
        >
          <View style={styles.content}>
            {this.renderImage(item)}
            <View style={styles.texts}>
              <AppText numberOfLines={3} style={styles.description}>
                {value.description}
              </AppText>
              {!!place && <AppText style={styles.place}>{place}</AppText>}
            </View>
          </View>
        </RecordCard>
        {this.renderCheckedItem(item, index)}
      </View>
    );
  }

  /**
   * As a `PureComponent`, the card is redrawn only when a prop is a different object or value. A
   * record changed in place would keep its old look.
   */
  override render(): ReactNode {
    return this.renderItem(this.props.item, this.props.index);
  }
}

/** Also used by the cards that extend this one. */
export const styles = StyleSheet.create({
  content: { flexDirection: 'row', gap: 12 },
  picture: { width: 68, height: 68 },
  texts: { flex: 1, gap: 6 },
  place: { color: color.hint, fontSize: font.body },
  description: { color: color.textSecond, fontSize: font.body },
  entryTip: { color: color.hint, fontSize: font.body },
});
