CREATE EXTENSION IF NOT EXISTS pg_trgm;
CREATE SCHEMA "morvelatv";

CREATE TYPE "morvelatv"."language_enum" AS ENUM('en', 'de', 'fr', 'es', 'es-419', 'it', 'pt-BR', 'tr', 'pl', 'ru', 'nl');
CREATE TYPE "morvelatv"."exclusive_for_platforms_enum" AS ENUM('mobile', 'web', 'roku', 'apple_tv', 'mobile+web', 'mobile+roku', 'mobile+apple_tv', 'web+roku', 'web+apple_tv', 'roku+apple_tv', 'mobile+web+roku', 'mobile+web+apple_tv', 'mobile+roku+apple_tv', 'web+roku+apple_tv');
CREATE TYPE "morvelatv"."series_type" AS ENUM('vertical_video', 'horizontal_video', 'audiobook');
CREATE TYPE "morvelatv"."visibility_status" AS ENUM('active', 'inactive', 'current_watchers');
CREATE TYPE "morvelatv"."episode_type" AS ENUM('episode', 'trailer');
CREATE TYPE "morvelatv"."tag_kind" AS ENUM('character', 'setting', 'storyline');
CREATE TYPE "morvelatv"."promoted_for_enum" AS ENUM('new-users', 'regular-users');
CREATE TYPE "morvelatv"."platform_enum" AS ENUM('mobile', 'web', 'roku', 'apple_tv');
CREATE TYPE "morvelatv"."qnv_notification_type" AS ENUM('header', 'body', 'sequel_header', 'sequel_body', 'teaser', 'email_subject', 'email_preheader', 'email_title', 'email_body', 'email_reason', 'email_misc', 'release_header', 'release_body', 'deep_link');
CREATE TYPE "morvelatv"."metadata_provider" AS ENUM('bunny');
CREATE TYPE "morvelatv"."episode_splitting_orientation" AS ENUM('vertical', 'horizontal', 'liquid');
CREATE TYPE "morvelatv"."platform" AS ENUM('ios', 'android', 'web');
CREATE TYPE "morvelatv"."push_notification_process_status" AS ENUM('not-started', 'in-progress', 'in-progress-by-schedule', 'completed', 'failed');
CREATE TYPE "morvelatv"."time_for_notification" AS ENUM('server', 'user');
CREATE TYPE "morvelatv"."progress_reset_reason" AS ENUM('by-customer-support');
CREATE TYPE "morvelatv"."unlock_type" AS ENUM('coins', 'customer-support-team', 'countdown-elapsed', 'unknown');
CREATE TYPE "morvelatv"."tracking_status" AS ENUM('unknown', 'missing_info', 'success', 'failed', 'in_progress');
CREATE TYPE "morvelatv"."tracking_source" AS ENUM('unknown', 'app', 'webhook');
CREATE TYPE "morvelatv"."claimed_reward_status" AS ENUM('finalized', 'pending');
CREATE TABLE "morvelatv"."series" (
	"id" serial PRIMARY KEY NOT NULL,
	"title" text NOT NULL,
	"cover_url" text NOT NULL,
	"summary" text NOT NULL,
	"schema_version" integer DEFAULT 0 NOT NULL,
	"shelve_order" numeric NOT NULL,
	"slug" text NOT NULL,
	"series_root" text,
	"parent_series" text,
	"morvela_original_story_id" text,
	"language" "morvelatv"."language_enum" DEFAULT 'en' NOT NULL,
	"success_rate" integer DEFAULT 0 NOT NULL,
	"listed_for_recommendations" boolean DEFAULT false NOT NULL,
	"branch_allocation_set" jsonb DEFAULT '[]'::jsonb NOT NULL,
	"branch_distributions" jsonb DEFAULT '[]'::jsonb NOT NULL,
	"metadata_ab_tests" jsonb,
	"exclusive_for_platforms" "morvelatv"."exclusive_for_platforms_enum",
	"type" "morvelatv"."series_type" DEFAULT 'vertical_video' NOT NULL,
	"episodes_count" integer DEFAULT 0 NOT NULL,
	"promotional_cover_url" text DEFAULT '' NOT NULL,
	"promotional_image_url_horizontal" text,
	"banner_url" text,
	"thin_banner_url" text,
	"promotional_image_url" text,
	"is_active" boolean DEFAULT false NOT NULL,
	"is_coming_soon" boolean DEFAULT false NOT NULL,
	"visibility_status" "morvelatv"."visibility_status",
	"is_partner_content" boolean DEFAULT false NOT NULL,
	"partner_publisher" text DEFAULT '' NOT NULL,
	"castMembers" jsonb,
	"tags" jsonb,
	"released_at" timestamp with time zone,
	"updated_at" timestamp with time zone DEFAULT now(),
	"created_at" timestamp with time zone DEFAULT now(),
	"ai_updated_at" timestamp with time zone,
	CONSTRAINT "series_slug_unique" UNIQUE("slug")
);

CREATE TABLE "morvelatv"."series_localization" (
	"id" serial PRIMARY KEY NOT NULL,
	"series_id" integer NOT NULL,
	"language" "morvelatv"."language_enum" NOT NULL,
	"is_active" boolean DEFAULT false NOT NULL,
	"title" text NOT NULL,
	"summary" text NOT NULL,
	"cover_url" text NOT NULL,
	"promotional_cover_url" text DEFAULT '' NOT NULL,
	"promotional_image_url_horizontal" text,
	"banner_url" text,
	"thin_banner_url" text,
	"promotional_image_url" text,
	"castMembers" jsonb,
	"tags" jsonb,
	"updated_at" timestamp with time zone DEFAULT now(),
	"created_at" timestamp with time zone DEFAULT now(),
	CONSTRAINT "series_localization_series_id_language_unique" UNIQUE("series_id","language")
);

CREATE TABLE "morvelatv"."branch" (
	"id" serial PRIMARY KEY NOT NULL,
	"series_id" integer NOT NULL,
	"name" text NOT NULL,
	"chance" integer DEFAULT 0 NOT NULL,
	"is_active" boolean DEFAULT false NOT NULL,
	"is_deprecated" boolean DEFAULT false NOT NULL,
	"comment" text,
	"notes" text,
	"updated_at" timestamp with time zone DEFAULT now(),
	"created_at" timestamp with time zone DEFAULT now(),
	CONSTRAINT "branch_series_id_name_unique" UNIQUE("series_id","name")
);

CREATE TABLE "morvelatv"."episode" (
	"id" serial PRIMARY KEY NOT NULL,
	"series_id" integer NOT NULL,
	"type" "morvelatv"."episode_type" DEFAULT 'episode' NOT NULL,
	"branch_id" integer,
	"poster_url" text NOT NULL,
	"stream_url" text NOT NULL,
	"title" text NOT NULL,
	"subtitles_url" text,
	"horizontal_subtitles_url" text,
	"is_deprecated" boolean DEFAULT false NOT NULL,
	"vertical_stream_id" text,
	"horizontal_stream_id" text,
	"liquid_stream_id" text,
	"vertical_original_file_name" text,
	"horizontal_original_file_name" text,
	"liquid_original_file_name" text,
	"number" integer NOT NULL,
	"cost" integer NOT NULL,
	"notes" text,
	"episode_flavors" jsonb,
	"updated_at" timestamp with time zone DEFAULT now(),
	"created_at" timestamp with time zone DEFAULT now(),
	CONSTRAINT "default_number_when_branch_is_null" UNIQUE NULLS NOT DISTINCT("number","series_id","branch_id")
);

CREATE TABLE "morvelatv"."episode_localization" (
	"id" serial PRIMARY KEY NOT NULL,
	"episode_id" integer NOT NULL,
	"language" "morvelatv"."language_enum" NOT NULL,
	"subtitles_url" text,
	"horizontal_subtitles_url" text,
	"liquid_subtitles_url" text,
	"updated_at" timestamp with time zone DEFAULT now(),
	"created_at" timestamp with time zone DEFAULT now(),
	CONSTRAINT "episode_localization_episode_id_language_unique" UNIQUE("episode_id","language")
);

CREATE TABLE "morvelatv"."branch_episode" (
	"id" serial PRIMARY KEY NOT NULL,
	"branch_id" integer NOT NULL,
	"episode_id" integer NOT NULL,
	"type" "morvelatv"."episode_type" DEFAULT 'episode',
	"number" integer NOT NULL,
	"cost" integer DEFAULT 0 NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now(),
	"created_at" timestamp with time zone DEFAULT now(),
	CONSTRAINT "branch_episode_branch_id_episode_id_unique" UNIQUE("branch_id","episode_id")
);

CREATE TABLE "morvelatv"."cast_member" (
	"id" serial PRIMARY KEY NOT NULL,
	"firstName" text NOT NULL,
	"lastName" text NOT NULL,
	"date_of_birth" date,
	"gender" text,
	"height_in_inches" integer,
	"social_link_facebook" text,
	"social_link_instagram" text,
	"social_link_others" text,
	"social_link_snapchat" text,
	"social_link_tiktok" text,
	"social_link_twitter" text,
	"social_link_youtube" text,
	"social_imdb_name_id" text,
	"socials_tag" text,
	"description" text,
	"created_at" timestamp with time zone DEFAULT now(),
	"updated_at" timestamp with time zone DEFAULT now(),
	"deleted_at" timestamp with time zone
);

CREATE TABLE "morvelatv"."cast_member_series" (
	"id" serial PRIMARY KEY NOT NULL,
	"series_id" integer NOT NULL,
	"cast_id" integer NOT NULL,
	"role" text NOT NULL,
	"role_description" text,
	"created_at" timestamp with time zone DEFAULT now(),
	"deleted_at" timestamp with time zone,
	CONSTRAINT "cast_member_series_series_id_cast_id_unique" UNIQUE("series_id","cast_id")
);

CREATE TABLE "morvelatv"."tag" (
	"id" serial PRIMARY KEY NOT NULL,
	"slug" text NOT NULL,
	"description" text,
	"tag_kind" "morvelatv"."tag_kind",
	"created_at" timestamp with time zone DEFAULT now(),
	"updated_at" timestamp with time zone DEFAULT now(),
	"deleted_at" timestamp with time zone,
	CONSTRAINT "tag_slug_unique" UNIQUE("slug")
);

CREATE TABLE "morvelatv"."tag_localization" (
	"id" serial PRIMARY KEY NOT NULL,
	"tag_id" integer NOT NULL,
	"language" "morvelatv"."language_enum" NOT NULL,
	"name" text NOT NULL,
	"created_at" timestamp with time zone DEFAULT now(),
	"updated_at" timestamp with time zone DEFAULT now(),
	"deleted_at" timestamp with time zone,
	CONSTRAINT "tag_localization_tag_id_language_unique" UNIQUE("tag_id","language")
);

CREATE TABLE "morvelatv"."tag_series" (
	"id" serial PRIMARY KEY NOT NULL,
	"series_id" integer NOT NULL,
	"tag_id" integer NOT NULL,
	"created_at" timestamp with time zone DEFAULT now(),
	"deleted_at" timestamp with time zone,
	CONSTRAINT "tag_series_series_id_tag_id_unique" UNIQUE("series_id","tag_id")
);

CREATE TABLE "morvelatv"."shelf" (
	"id" serial PRIMARY KEY NOT NULL,
	"slug" text NOT NULL,
	"internal_name" text NOT NULL,
	"internal_description" text,
	"is_active" boolean DEFAULT false NOT NULL,
	"is_developer_shelf" boolean DEFAULT false NOT NULL,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"title_translations" json DEFAULT '{}'::json,
	"default_order" integer DEFAULT 0 NOT NULL,
	CONSTRAINT "shelf_slug_unique" UNIQUE("slug")
);

CREATE TABLE "morvelatv"."series_shelves" (
	"id" serial PRIMARY KEY NOT NULL,
	"series_id" integer NOT NULL,
	"shelf_id" integer NOT NULL,
	"order" integer NOT NULL,
	"is_fixed" boolean,
	CONSTRAINT "series_shelves_id_series_id_shelf_id_unique" UNIQUE("id","series_id","shelf_id")
);

CREATE TABLE "morvelatv"."content_promotion" (
	"id" serial PRIMARY KEY NOT NULL,
	"series_id" integer NOT NULL,
	"user_type" "morvelatv"."promoted_for_enum" NOT NULL,
	"platform_type" "morvelatv"."platform_enum" NOT NULL,
	"language" "morvelatv"."language_enum" DEFAULT 'en' NOT NULL,
	"order" integer NOT NULL,
	"start_date" timestamp with time zone,
	"end_date" timestamp with time zone,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL,
	CONSTRAINT "content_promotion_series_id_language_user_type_platform_type_unique" UNIQUE("series_id","language","user_type","platform_type")
);

CREATE TABLE "morvelatv"."notification_text" (
	"id" serial PRIMARY KEY NOT NULL,
	"content" text NOT NULL,
	"language" "morvelatv"."language_enum" NOT NULL,
	"group" integer NOT NULL,
	"notificationType" "morvelatv"."qnv_notification_type" NOT NULL,
	"created_at" timestamp with time zone DEFAULT now(),
	"updated_at" timestamp with time zone DEFAULT now(),
	"ai_updated_at" timestamp with time zone,
	"deleted_at" timestamp with time zone
);

CREATE TABLE "morvelatv"."notification_text_series" (
	"id" serial PRIMARY KEY NOT NULL,
	"notification_text_id" integer NOT NULL,
	"series_id" integer,
	"series_localization_id" integer,
	"created_at" timestamp with time zone DEFAULT now()
);

CREATE TABLE "morvelatv"."episode_metadata" (
	"uid" text PRIMARY KEY NOT NULL,
	"metadata_provider" "morvelatv"."metadata_provider" DEFAULT 'bunny' NOT NULL,
	"series_id" integer,
	"orientation" "morvelatv"."episode_splitting_orientation",
	"durationInMs" integer DEFAULT 0 NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now(),
	"created_at" timestamp with time zone DEFAULT now() NOT NULL
);

CREATE TABLE "morvelatv"."isquel_episode_splitting" (
	"id" serial PRIMARY KEY NOT NULL,
	"series_id" integer NOT NULL,
	"orientation" "morvelatv"."episode_splitting_orientation" DEFAULT 'vertical' NOT NULL,
	"original_file_name" text,
	"splits" jsonb,
	"new_splits" jsonb,
	"ffmpeg_flags" jsonb,
	"starting_episode_number" integer DEFAULT 1 NOT NULL,
	"branch_id" integer,
	"fps" integer DEFAULT 24 NOT NULL,
	CONSTRAINT "isquel_episode_splitting_series_id_orientation_unique" UNIQUE("series_id","orientation")
);

CREATE TABLE "morvelatv"."series_metrics" (
	"series_id" integer PRIMARY KEY NOT NULL,
	"share_count" integer DEFAULT 0 NOT NULL,
	"cltv_score" real DEFAULT 0 NOT NULL
);

CREATE TABLE "morvelatv"."for_you_page_items" (
	"id" serial PRIMARY KEY NOT NULL,
	"stream_id" text,
	"series_id" integer NOT NULL,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL
);

CREATE TABLE "morvelatv"."recommendation_series_store" (
	"id" serial PRIMARY KEY NOT NULL,
	"series_id" integer NOT NULL,
	"embeddings" jsonb NOT NULL,
	"language" "morvelatv"."language_enum",
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL,
	CONSTRAINT "recommendation_series_store_series_id_language_unique" UNIQUE NULLS NOT DISTINCT("series_id","language")
);

CREATE TABLE "morvelatv"."recommendation_user_store" (
	"id" serial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"embeddings" jsonb NOT NULL,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL,
	CONSTRAINT "recommendation_user_store_user_id_unique" UNIQUE("user_id")
);

CREATE TABLE "morvelatv"."iterable_recommendation_notification" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"series_id" integer NOT NULL,
	"times_sent" integer NOT NULL,
	"earliest_sent_at" timestamp with time zone NOT NULL,
	"latest_sent_at" timestamp with time zone NOT NULL,
	"created_at" timestamp with time zone DEFAULT now(),
	"updated_at" timestamp with time zone DEFAULT now(),
	CONSTRAINT "iterable_recommendation_notification_user_id_series_id_unique" UNIQUE("user_id","series_id")
);

CREATE TABLE "morvelatv"."admin_log_store" (
	"id" serial PRIMARY KEY NOT NULL,
	"resource_name" text NOT NULL,
	"resource_id" integer,
	"secondary_resource_id" integer,
	"external_user_id" text,
	"user_email" text,
	"user_name" text,
	"action" text NOT NULL,
	"uri" text NOT NULL,
	"controller_method" text NOT NULL,
	"body" text,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL
);

CREATE TABLE "morvelatv"."user" (
	"id" text PRIMARY KEY NOT NULL,
	"email" text,
	"creation_time" timestamp with time zone,
	"last_sign_in_time" timestamp with time zone,
	"email_verification_sent_at" timestamp with time zone,
	"email_verified_at" timestamp with time zone,
	"first_sign_in" timestamp with time zone,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL,
	"grace_watch_count" integer
);

CREATE TABLE "morvelatv"."user_device" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"device_id" text NOT NULL,
	"device_model" text,
	"device_type" text,
	"platform" "morvelatv"."platform",
	"os_name" text,
	"os_version" text,
	"app_version" text,
	"app_language" text,
	"language_tag" text,
	"language_code" text,
	"region_code" text,
	"ad_id" text,
	"platform_ad_id" text,
	"idfa" text,
	"idfv" text,
	"fbclid" text,
	"fbpid" text,
	"google_ad_id" text,
	"timezone" text,
	"timezone_offset" integer,
	"expo_push_token" text,
	"fcm_push_token" text,
	"apns_push_token" text,
	"push_revoked" boolean,
	"push_revoked_at" timestamp with time zone,
	"push_authorized_at" timestamp with time zone,
	"user_agent" text,
	"did_complete_onboarding" boolean,
	"firebase_project_id" text,
	"signed_out_at" timestamp with time zone,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL,
	CONSTRAINT "user_device_user_id_device_id_unique" UNIQUE("user_id","device_id")
);

CREATE TABLE "morvelatv"."qnv_user_transfer_history" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"source_user_id" text NOT NULL,
	"target_user_id" text NOT NULL,
	"trigger" text NOT NULL,
	"result" jsonb,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL
);

CREATE TABLE "morvelatv"."visitor_push_tokens" (
	"id" serial PRIMARY KEY NOT NULL,
	"visitor_id" uuid NOT NULL,
	"device_id" text NOT NULL,
	"token" text NOT NULL,
	"os" text NOT NULL,
	"revoked" boolean DEFAULT false NOT NULL,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL,
	"push_revoked_at" timestamp with time zone,
	"push_authorized_at" timestamp with time zone,
	"source" text,
	CONSTRAINT "visitor_push_tokens_visitor_id_unique" UNIQUE("visitor_id"),
	CONSTRAINT "visitor_push_tokens_device_id_unique" UNIQUE("device_id"),
	CONSTRAINT "visitor_push_tokens_token_unique" UNIQUE("token")
);

CREATE TABLE "morvelatv"."push_notification_group" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"internal_name" text,
	"message_id" text NOT NULL,
	"language" text DEFAULT 'en' NOT NULL,
	"os_name" text NOT NULL,
	"title" text NOT NULL,
	"subtitle" text,
	"body" text NOT NULL,
	"status" "morvelatv"."push_notification_process_status" DEFAULT 'not-started' NOT NULL,
	"progress" integer DEFAULT 0 NOT NULL,
	"successful" integer DEFAULT 0 NOT NULL,
	"unsuccessful" integer DEFAULT 0 NOT NULL,
	"scheduled_for" text,
	"scheduled_for_tz_mode" "morvelatv"."time_for_notification" DEFAULT 'server' NOT NULL,
	"last_processed_timezone" text,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL,
	CONSTRAINT "push_notification_group_message_id_unique" UNIQUE("message_id")
);

CREATE TABLE "morvelatv"."push_notification_receipt" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"device_id" text NOT NULL,
	"os_name" text DEFAULT 'unknown' NOT NULL,
	"expo_push_token" text NOT NULL,
	"message_id" text,
	"status" text NOT NULL,
	"receipt_id" text,
	"error_message" text,
	"error_details" text,
	"receipt_collected_at" timestamp with time zone,
	"attempted_send_at" timestamp with time zone DEFAULT now() NOT NULL
);

CREATE TABLE "morvelatv"."series_progress" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"series_id" integer NOT NULL,
	"next_branch_id" integer,
	"branch_id" integer,
	"branch_name" text,
	"metadata_variant_id" text,
	"current_episode_id" integer NOT NULL,
	"current_position" integer NOT NULL,
	"current_duration" integer DEFAULT 0 NOT NULL,
	"max_episode_number_reached" integer NOT NULL,
	"global_max_unlocked_episode_number" integer DEFAULT 0 NOT NULL,
	"is_completed" boolean DEFAULT false NOT NULL,
	"series_slug" text DEFAULT 'unknown' NOT NULL,
	"is_auto_unlock" boolean,
	"app_version" text,
	"countdown_expires_at" timestamp with time zone,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	CONSTRAINT "series_progress_user_id_series_id_unique" UNIQUE("user_id","series_id")
);

CREATE TABLE "morvelatv"."branch_migration" (
	"id" serial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"series_id" integer NOT NULL,
	"series_slug" text NOT NULL,
	"previous_episode_id" integer NOT NULL,
	"previous_branch_id" integer,
	"previous_branch_name" text,
	"next_episode_id" integer NOT NULL,
	"next_branch_id" integer NOT NULL,
	"next_branch_name" text NOT NULL,
	"source" text NOT NULL,
	"app_version" text,
	"completed_at" timestamp with time zone DEFAULT now() NOT NULL
);

CREATE TABLE "morvelatv"."progress_reset_history" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"series_id" integer NOT NULL,
	"reset_from" integer NOT NULL,
	"reset_to" integer NOT NULL,
	"reason" "morvelatv"."progress_reset_reason" NOT NULL,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"metadata" json
);

CREATE TABLE "morvelatv"."episode_unlock" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"episode_localization_id" integer,
	"episode_id" integer NOT NULL,
	"branch_id" integer,
	"branch_name" text,
	"cost" integer NOT NULL,
	"auto_unlocked" boolean NOT NULL,
	"app_version" text,
	"timestamp" timestamp with time zone DEFAULT now() NOT NULL,
	"notes" text,
	"unlock_type" "morvelatv"."unlock_type" DEFAULT 'coins' NOT NULL,
	CONSTRAINT "episode_unlock_user_id_episode_id_unlock_type_unique" UNIQUE("user_id","episode_id","unlock_type")
);

CREATE TABLE "morvelatv"."coins_balance" (
	"user_id" text PRIMARY KEY NOT NULL,
	"coins" integer DEFAULT 0 NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL
);

CREATE TABLE "morvelatv"."coins_purchase" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"store_transaction_id" text NOT NULL,
	"coins" integer NOT NULL,
	"currency" text,
	"price" numeric,
	"price_string" text NOT NULL,
	"store" text NOT NULL,
	"product_id" text,
	"notes" text,
	"is_sandbox" boolean,
	"tracking_status" "morvelatv"."tracking_status" DEFAULT 'unknown' NOT NULL,
	"tracking_source" "morvelatv"."tracking_source" DEFAULT 'unknown' NOT NULL,
	"purchase_date" timestamp with time zone NOT NULL,
	"timestamp" timestamp with time zone DEFAULT now() NOT NULL,
	"metadata" json,
	CONSTRAINT "coins_purchase_user_id_store_transaction_id_unique" UNIQUE("user_id","store_transaction_id")
);

CREATE TABLE "morvelatv"."bonus_pocket" (
	"id" serial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"initial_bonus" integer NOT NULL,
	"source" text NOT NULL,
	"coins_purchase_id" integer,
	"redeemed_bonus" integer DEFAULT 0 NOT NULL,
	"expires" timestamp with time zone NOT NULL,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL,
	CONSTRAINT "bonus_pocket_id_coins_purchase_id_unique" UNIQUE("id","coins_purchase_id")
);

CREATE TABLE "morvelatv"."reward" (
	"id" serial PRIMARY KEY NOT NULL,
	"human_readable_key" text NOT NULL,
	"coins" integer DEFAULT 0 NOT NULL,
	"bonus" integer DEFAULT 0 NOT NULL,
	"bonus_expires" integer DEFAULT 604800000 NOT NULL,
	"auto_claim" boolean DEFAULT false NOT NULL,
	"chance" integer DEFAULT 0 NOT NULL,
	"icon" text,
	"expires" timestamp with time zone,
	"only_for_non_purchasers" boolean DEFAULT false NOT NULL,
	"only_for_after_day_n_users" integer,
	"only_for_before_day_n_users" integer,
	"created_at" timestamp with time zone DEFAULT now() NOT NULL,
	"updated_at" timestamp with time zone DEFAULT now() NOT NULL,
	CONSTRAINT "reward_human_readable_key_unique" UNIQUE("human_readable_key")
);

CREATE TABLE "morvelatv"."reward_localization" (
	"id" serial PRIMARY KEY NOT NULL,
	"reward_id" integer NOT NULL,
	"language" "morvelatv"."language_enum" NOT NULL,
	"is_active" boolean DEFAULT false NOT NULL,
	"base_link" text,
	"link_parameters" json,
	"link_parameters_delimiter" text DEFAULT '?',
	"headline" text,
	"action_name" text,
	"disabled_action_name" text,
	"content" jsonb DEFAULT '{"after_claim_title":"","after_claim_body":"","after_claim_graphic_url":"","after_claim_cta":"","unavailable_claim_title":"","unavailable_claim_body":"","unavailable_claim_graphic_url":"","unavailable_claim_cta":""}'::jsonb NOT NULL
);

CREATE TABLE "morvelatv"."claimed_reward" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"name" text NOT NULL,
	"coins" integer DEFAULT 0 NOT NULL,
	"bonus" integer DEFAULT 0 NOT NULL,
	"status" "morvelatv"."claimed_reward_status" DEFAULT 'finalized' NOT NULL,
	"claimed_at" timestamp with time zone DEFAULT now() NOT NULL,
	CONSTRAINT "claimed_reward_user_id_name_unique" UNIQUE("user_id","name")
);

CREATE TABLE "morvelatv"."streak" (
	"user_id" text PRIMARY KEY NOT NULL,
	"current_streak_count" integer DEFAULT 0 NOT NULL,
	"longest_streak_count" integer DEFAULT 0 NOT NULL,
	"last_checkin_date" timestamp with time zone,
	"last_checkin_utc" timestamp with time zone,
	"last_checkin_local_date" text,
	"last_checkin_timezone_offset_minutes" integer,
	"weekly_cycle_day" integer,
	"weekly_cycle_start_date" timestamp with time zone,
	"total_checkins" integer DEFAULT 0 NOT NULL,
	"streak_broken_at" timestamp with time zone,
	"previous_streak_count" integer,
	"popup_consecutive_dismissals" integer DEFAULT 0 NOT NULL,
	"popup_suppressed_until" timestamp with time zone,
	"current_puzzle_image_id" text,
	"next_puzzle_image_id" text,
	"revealed_pieces" jsonb DEFAULT '[]'::jsonb NOT NULL,
	"piece_reveal_order" jsonb DEFAULT '[]'::jsonb NOT NULL,
	"pieces_per_day" jsonb DEFAULT '[]'::jsonb NOT NULL,
	"puzzle_images_seen" jsonb DEFAULT '[]'::jsonb NOT NULL,
	"puzzle_images_completed" jsonb DEFAULT '[]'::jsonb NOT NULL,
	"pending_reminder_id" text,
	"pending_reminder_target_utc" timestamp with time zone,
	"created_at" timestamp with time zone DEFAULT now(),
	"updated_at" timestamp with time zone DEFAULT now()
);

CREATE TABLE "morvelatv"."streak_checkin_log" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"server_timestamp" timestamp with time zone DEFAULT now() NOT NULL,
	"client_reported_timestamp" timestamp with time zone,
	"checkin_local_date" text NOT NULL,
	"checkin_timezone_offset_minutes" integer,
	"streak_count_at_checkin" integer NOT NULL,
	"device_id" text,
	"ip_address" text
);

CREATE TABLE "morvelatv"."puzzle_images" (
	"id" text PRIMARY KEY NOT NULL,
	"image_url" text NOT NULL,
	"is_active" boolean DEFAULT true NOT NULL,
	"created_at" timestamp with time zone DEFAULT now()
);

CREATE TABLE "email_link" (
	"token_hash" text PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"email" text NOT NULL,
	"expires" timestamp with time zone NOT NULL
);

CREATE TABLE "crm_profile" (
	"user_id" text PRIMARY KEY NOT NULL,
	"fields" jsonb DEFAULT '{}'::jsonb NOT NULL,
	"wants_marketing_mails" boolean
);

CREATE TABLE "crm_event" (
	"id" bigserial PRIMARY KEY NOT NULL,
	"user_id" text NOT NULL,
	"event" jsonb NOT NULL
);

ALTER TABLE "morvelatv"."series_localization" ADD CONSTRAINT "series_localization_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."branch" ADD CONSTRAINT "branch_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."episode" ADD CONSTRAINT "episode_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."episode" ADD CONSTRAINT "episode_branch_id_branch_id_fk" FOREIGN KEY ("branch_id") REFERENCES "morvelatv"."branch"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."episode_localization" ADD CONSTRAINT "episode_localization_episode_id_episode_id_fk" FOREIGN KEY ("episode_id") REFERENCES "morvelatv"."episode"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."branch_episode" ADD CONSTRAINT "branch_episode_branch_id_branch_id_fk" FOREIGN KEY ("branch_id") REFERENCES "morvelatv"."branch"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."branch_episode" ADD CONSTRAINT "branch_episode_episode_id_episode_id_fk" FOREIGN KEY ("episode_id") REFERENCES "morvelatv"."episode"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."cast_member_series" ADD CONSTRAINT "cast_member_series_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."cast_member_series" ADD CONSTRAINT "cast_member_series_cast_id_cast_member_id_fk" FOREIGN KEY ("cast_id") REFERENCES "morvelatv"."cast_member"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."tag_localization" ADD CONSTRAINT "tag_localization_tag_id_tag_id_fk" FOREIGN KEY ("tag_id") REFERENCES "morvelatv"."tag"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."tag_series" ADD CONSTRAINT "tag_series_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."tag_series" ADD CONSTRAINT "tag_series_tag_id_tag_id_fk" FOREIGN KEY ("tag_id") REFERENCES "morvelatv"."tag"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."series_shelves" ADD CONSTRAINT "series_shelves_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."series_shelves" ADD CONSTRAINT "series_shelves_shelf_id_shelf_id_fk" FOREIGN KEY ("shelf_id") REFERENCES "morvelatv"."shelf"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."content_promotion" ADD CONSTRAINT "content_promotion_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."notification_text_series" ADD CONSTRAINT "notification_text_series_notification_text_id_notification_text_id_fk" FOREIGN KEY ("notification_text_id") REFERENCES "morvelatv"."notification_text"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."notification_text_series" ADD CONSTRAINT "notification_text_series_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."notification_text_series" ADD CONSTRAINT "notification_text_series_series_localization_id_series_localization_id_fk" FOREIGN KEY ("series_localization_id") REFERENCES "morvelatv"."series_localization"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."isquel_episode_splitting" ADD CONSTRAINT "isquel_episode_splitting_branch_id_branch_id_fk" FOREIGN KEY ("branch_id") REFERENCES "morvelatv"."branch"("id") ON DELETE set null ON UPDATE no action;
ALTER TABLE "morvelatv"."series_progress" ADD CONSTRAINT "series_progress_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE no action ON UPDATE no action;
ALTER TABLE "morvelatv"."series_progress" ADD CONSTRAINT "series_progress_current_episode_id_episode_id_fk" FOREIGN KEY ("current_episode_id") REFERENCES "morvelatv"."episode"("id") ON DELETE no action ON UPDATE no action;
ALTER TABLE "morvelatv"."branch_migration" ADD CONSTRAINT "branch_migration_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE no action ON UPDATE no action;
ALTER TABLE "morvelatv"."progress_reset_history" ADD CONSTRAINT "progress_reset_history_series_id_series_id_fk" FOREIGN KEY ("series_id") REFERENCES "morvelatv"."series"("id") ON DELETE no action ON UPDATE no action;
ALTER TABLE "morvelatv"."bonus_pocket" ADD CONSTRAINT "bonus_pocket_coins_purchase_id_coins_purchase_id_fk" FOREIGN KEY ("coins_purchase_id") REFERENCES "morvelatv"."coins_purchase"("id") ON DELETE cascade ON UPDATE no action;
ALTER TABLE "morvelatv"."reward_localization" ADD CONSTRAINT "reward_localization_reward_id_reward_id_fk" FOREIGN KEY ("reward_id") REFERENCES "morvelatv"."reward"("id") ON DELETE cascade ON UPDATE no action;
CREATE INDEX "series_slug_idx" ON "morvelatv"."series" USING btree ("slug");
CREATE INDEX "series_series_root_idx" ON "morvelatv"."series" USING btree ("series_root");
CREATE INDEX "series_parent_series_idx" ON "morvelatv"."series" USING btree ("parent_series");
CREATE INDEX "series_title_trgm_lower_idx" ON "morvelatv"."series" USING gin (lower("title") gin_trgm_ops);
CREATE INDEX "series_localization_language_idx" ON "morvelatv"."series_localization" USING btree ("language");
CREATE INDEX "is_active_idx" ON "morvelatv"."series_localization" USING btree ("is_active");
CREATE INDEX "series_localization_title_trgm_idx" ON "morvelatv"."series_localization" USING gin (lower("title") gin_trgm_ops);
CREATE INDEX "episode_number_idx" ON "morvelatv"."episode" USING btree ("number");
CREATE INDEX "episode_branch_id_idx" ON "morvelatv"."episode" USING btree ("branch_id");
CREATE INDEX "episode_localization_language_idx" ON "morvelatv"."episode_localization" USING btree ("language");
CREATE INDEX "episode_localization_episode_id_idx" ON "morvelatv"."episode_localization" USING btree ("episode_id");
CREATE INDEX "branch_episode_episode_id_idx" ON "morvelatv"."branch_episode" USING btree ("episode_id");
CREATE INDEX "branch_episode_number_idx" ON "morvelatv"."branch_episode" USING btree ("number");
CREATE INDEX "branch_episode_branch_id_idx" ON "morvelatv"."branch_episode" USING btree ("branch_id");
CREATE INDEX "cast_name" ON "morvelatv"."cast_member" USING btree ("firstName","lastName");
CREATE INDEX "cast_member_name_trgm_idx" ON "morvelatv"."cast_member" USING gin (lower("firstName" || ' ' || "lastName") gin_trgm_ops);
CREATE INDEX "tag_slug_idx" ON "morvelatv"."tag" USING btree ("slug");
CREATE INDEX "tag_localization_name_trgm_idx" ON "morvelatv"."tag_localization" USING gin (lower("name") gin_trgm_ops);
CREATE INDEX "content_promotion_series_id_idx" ON "morvelatv"."content_promotion" USING btree ("series_id");
CREATE INDEX "series_id" ON "morvelatv"."notification_text_series" USING btree ("series_id");
CREATE INDEX "series_localization_id" ON "morvelatv"."notification_text_series" USING btree ("series_localization_id");
CREATE INDEX "episode_metadata_series_id_idx" ON "morvelatv"."episode_metadata" USING btree ("series_id");
CREATE INDEX "for_you_page_items_series_id_idx" ON "morvelatv"."for_you_page_items" USING btree ("series_id");
CREATE INDEX "recommendation_series_store_series_id_idx" ON "morvelatv"."recommendation_series_store" USING btree ("series_id");
CREATE INDEX "recommendation_user_store_user_id_idx" ON "morvelatv"."recommendation_user_store" USING btree ("user_id");
CREATE INDEX "iterable_notification_user_series_idx" ON "morvelatv"."iterable_recommendation_notification" USING btree ("user_id","series_id");
CREATE INDEX "resource_id_idx" ON "morvelatv"."admin_log_store" USING btree ("resource_id","resource_name");
CREATE INDEX "email" ON "morvelatv"."user" USING btree ("email");
CREATE INDEX "user_created_at_idx" ON "morvelatv"."user" USING btree ("created_at");
CREATE INDEX "user_updated_at_idx" ON "morvelatv"."user" USING btree ("updated_at");
CREATE INDEX "creation_time_idx" ON "morvelatv"."user" USING btree ("creation_time");
CREATE INDEX "last_sign_in_time_idx" ON "morvelatv"."user" USING btree ("last_sign_in_time");
CREATE INDEX "first_sign_in_time_idx" ON "morvelatv"."user" USING btree ("first_sign_in");
CREATE INDEX "user_device_user_id_idx" ON "morvelatv"."user_device" USING btree ("user_id");
CREATE INDEX "device_id_idx" ON "morvelatv"."user_device" USING btree ("device_id");
CREATE INDEX "os_name_idx" ON "morvelatv"."user_device" USING btree ("os_name");
CREATE INDEX "user_device_expo_push_token_idx" ON "morvelatv"."user_device" USING btree ("expo_push_token");
CREATE INDEX "timezone_offset_idx" ON "morvelatv"."user_device" USING btree ("timezone_offset");
CREATE INDEX "user_device_updated_at_idx" ON "morvelatv"."user_device" USING btree ("updated_at");
CREATE INDEX "ad_id_idx" ON "morvelatv"."user_device" USING btree ("ad_id");
CREATE INDEX "push_notification_receipt_user_id_idx" ON "morvelatv"."push_notification_receipt" USING btree ("user_id");
CREATE INDEX "message_id_idx" ON "morvelatv"."push_notification_receipt" USING btree ("message_id");
CREATE INDEX "push_notification_receipt_expo_push_token_idx" ON "morvelatv"."push_notification_receipt" USING btree ("expo_push_token");
CREATE INDEX "receipt_id_idx" ON "morvelatv"."push_notification_receipt" USING btree ("receipt_id");
CREATE INDEX "progress_reset_history_user_id_idx" ON "morvelatv"."progress_reset_history" USING btree ("user_id");
CREATE INDEX "progress_reset_history_series_id_idx" ON "morvelatv"."progress_reset_history" USING btree ("series_id");
CREATE INDEX "episode_unlock_user_id_idx" ON "morvelatv"."episode_unlock" USING btree ("user_id");
CREATE INDEX "episode_unlock_episode_id_idx" ON "morvelatv"."episode_unlock" USING btree ("episode_id");
CREATE INDEX "episode_unlock_branch_id_idx" ON "morvelatv"."episode_unlock" USING btree ("branch_id");
CREATE INDEX "timestamp_idx" ON "morvelatv"."episode_unlock" USING btree ("timestamp");
CREATE INDEX "unlock_type_idx" ON "morvelatv"."episode_unlock" USING btree ("unlock_type");
CREATE INDEX "coins_purchase_user_id_idx" ON "morvelatv"."coins_purchase" USING btree ("user_id");
CREATE INDEX "store_transaction_id_idx" ON "morvelatv"."coins_purchase" USING btree ("store_transaction_id");
CREATE INDEX "tracking_status_idx" ON "morvelatv"."coins_purchase" USING btree ("tracking_status");
CREATE INDEX "tracking_source_idx" ON "morvelatv"."coins_purchase" USING btree ("tracking_source");
CREATE INDEX "purchase_date_idx" ON "morvelatv"."coins_purchase" USING btree ("purchase_date");
CREATE INDEX "coins_purchase_created_at_idx" ON "morvelatv"."coins_purchase" USING btree ("timestamp");
CREATE INDEX "bonus_pocket_user_id_idx" ON "morvelatv"."bonus_pocket" USING btree ("user_id");
CREATE INDEX "expires_idx" ON "morvelatv"."bonus_pocket" USING btree ("expires");
CREATE INDEX "claimed_reward_user_id_idx" ON "morvelatv"."claimed_reward" USING btree ("user_id");
CREATE INDEX "streak_checkin_log_user_id_idx" ON "morvelatv"."streak_checkin_log" USING btree ("user_id");
CREATE INDEX "streak_checkin_log_server_timestamp_idx" ON "morvelatv"."streak_checkin_log" USING btree ("server_timestamp");
CREATE INDEX "streak_checkin_log_user_server_ts_idx" ON "morvelatv"."streak_checkin_log" USING btree ("user_id","server_timestamp");
CREATE UNIQUE INDEX "streak_checkin_log_user_local_date_uq" ON "morvelatv"."streak_checkin_log" USING btree ("user_id","checkin_local_date");
