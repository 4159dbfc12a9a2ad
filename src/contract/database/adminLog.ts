/*
 * Defines a log table for admin requests that has no foreign keys, so entries outlive the users
 * and resources they mention.
 */
import { index, integer, serial, text } from 'drizzle-orm/pg-core'
import { morvelatv, timestamptz } from './base'

/**
 * The index starts with the resource's ID, so it helps little in searches by resource name alone.
 */
export const adminLogStore = morvelatv.table(
  'admin_log_store',
  {
    id: serial().primaryKey(),
    resourceName: text('resource_name').notNull(),
    resourceId: integer('resource_id'),
    secondaryResourceId: integer('secondary_resource_id'),
    externalUserId: text('external_user_id'),
    userEmail: text('user_email'),
    userName: text('user_name'),
    httpAction: text('action').notNull(),
    uri: text().notNull(),
    controllerMethod: text('controller_method').notNull(),
    body: text(),
    createdAt: timestamptz('created_at').defaultNow().notNull(),
  },
  (t) => [index('resource_id_idx').on(t.resourceId, t.resourceName)],
)
