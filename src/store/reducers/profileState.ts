import type { SkillRecord } from '../records/common';
import type { MyIdeaRecord } from '../records/idea';
import type { ExperienceRecord, MemberRecord } from '../records/member';
import type { JobDescriptionRecord } from '../records/need';
import type { CouponRecord, ThroughTrainTicketRecord } from '../records/payment';
import type { ProfileRecord, ReminderSettings } from '../records/profile';
import type { MyRecruitRecord } from '../records/recruit';
import type { VerificationStatusRecord } from '../records/verification';

export interface ProfileState {
  /** The member's standing. A change made before the first answer leaves a record with that change alone. */
  profile: Partial<ProfileRecord> | null;
  profileLoading: boolean;
  profileError: unknown;
  /** The member's own page, as the editors work on it. */
  detail: MemberRecord | null;
  detailLoading: boolean;
  detailError: unknown;
  editBaseLoading: boolean;
  notySetting: ReminderSettings | null;
  notySettingLoading: boolean;
  notySettingError: unknown;

  /** The tags ticked in the editor: own skills, and those of wanted people. */
  currentSkills: SkillRecord[];
  requiredSkills: SkillRecord[];
  /** All tags to choose from. */
  hotTags: SkillRecord[];
  hotTagsLoading: boolean;
  hotTagsError: unknown;
  updateTagsLoading: boolean;
  /** Names of the areas an investor may choose. */
  investmentTags: string[];

  roleList: ExperienceRecord[];
  roleListLoading: boolean;
  roleListError: unknown;
  /** The work that the profile will show as the member's role, until it is saved. */
  selectedRole: ExperienceRecord | null;
  eduList: ExperienceRecord[];
  eduListLoading: boolean;
  eduListError: unknown;
  createWorkExpLoading: boolean;
  editWorkExpLoading: boolean;
  deleteWorkExpLoading: boolean;
  createEduExpLoading: boolean;
  editEduExpLoading: boolean;
  deleteEduExpLoading: boolean;

  verificationListData: Partial<VerificationStatusRecord> | null;
  verificationListLoading: boolean;
  verificationListError: unknown;
  /** A quick check or the question for its result is under way. */
  verificationLoading: boolean;
  verificationError: unknown;
  /** Papers are being sent. */
  expVerificationLoading: boolean;
  expVerificationError: unknown;
  /** Number of a paid quick check whose result has not been asked for yet. */
  bizNO: string | null;

  ideaList: (MyIdeaRecord | MyRecruitRecord)[];
  ideaMeta: { current_page?: number; total_pages?: number; total_count?: number };
  ideaLoading: boolean;
  ideaNoMore: boolean;
  ideaError: unknown;
  /** Takes the place of the button that publishes another project. */
  ideaAlertText: string | null;
  ideaUpdateLoading: boolean;
  ideaUpdateError: unknown;
  ideaDeleting: boolean;
  /** So often the member has published or changed a project or listing since the start. */
  publications: number;

  /** What another page did to a need; the page that opened it takes them over and resets them. */
  updatedJDData: JobDescriptionRecord | null;
  deletedJDData: { id: number } | null;

  ZTCCardDateTicket: ThroughTrainTicketRecord | null;
  ZTCCardDateTicketLoading: boolean;
  ZTCCardDateTicketError: unknown;
  composingZTC: boolean;
  composingError: unknown;
  /** An order is being made or checked. */
  fuqianLoading: boolean;
  /** For the checkout that is open. */
  selectedCoupon: CouponRecord | null;
  redeemLoading: boolean;
}

export const initialProfileState: ProfileState = {
  profile: null,
  profileLoading: false,
  profileError: null,
  detail: null,
  detailLoading: false,
  detailError: null,
  editBaseLoading: false,
  notySetting: null,
  notySettingLoading: false,
  notySettingError: null,
  currentSkills: [],
  requiredSkills: [],
  hotTags: [],
  hotTagsLoading: false,
  hotTagsError: null,
  updateTagsLoading: false,
  investmentTags: [],
  roleList: [],
  roleListLoading: false,
  roleListError: null,
  selectedRole: null,
  eduList: [],
  eduListLoading: false,
  eduListError: null,
  createWorkExpLoading: false,
  editWorkExpLoading: false,
  deleteWorkExpLoading: false,
  createEduExpLoading: false,
  editEduExpLoading: false,
  deleteEduExpLoading: false,
  verificationListData: null,
  verificationListLoading: false,
  verificationListError: null,
  verificationLoading: false,
  verificationError: null,
  expVerificationLoading: false,
  expVerificationError: null,
  bizNO: null,
  ideaList: [],
  ideaMeta: {},
  ideaLoading: false,
  ideaNoMore: false,
  ideaError: null,
  ideaAlertText: null,
  ideaUpdateLoading: false,
  ideaUpdateError: null,
  ideaDeleting: false,
  publications: 0,
  updatedJDData: null,
  deletedJDData: null,
  ZTCCardDateTicket: null,
  ZTCCardDateTicketLoading: false,
  ZTCCardDateTicketError: null,
  composingZTC: false,
  composingError: null,
  fuqianLoading: false,
  selectedCoupon: null,
  redeemLoading: false,
};

/** Lays changes over the member's own page; before it has loaded, they are all there is. */
export const withDetail = (state: ProfileState, patch: Partial<MemberRecord>): Partial<ProfileState> => ({
  detail: { ...state.detail, ...patch } as MemberRecord,
});
